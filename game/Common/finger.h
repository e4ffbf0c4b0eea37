// All that the tutorial and the go-tos ask of a screen. Both lead the player with a finger, and neither calls
// into a screen: they find a widget by its path, and the player's own tap on it does what it always does.
// So a screen has no hooks for them. It only
//
//   - gives its widgets their names, and says which thing a cell or a point on a map stands for:
//         standsFor(cell, item);                  the path "ItemListLayer/#208" now leads to it
//   - points, when its door was given something to point at:
//         pointAt(*this, pathOf(item));           or pointAt(widget("btn_use"))
//   - asks its messages as always: the tutorial turns the request into its report (PostPacket).
#pragma once

#include <string>
#include <string_view>

#include "engine/node.h"
#include "game/Base/ids.h"
#include "game/Base/life.h"

/// The step of a path that leads to what stands for an id or a number: "#208".
std::string pathOf(std::int64_t number);
template <class Kind>
std::string pathOf(Id<Kind> id) {
    return pathOf(id.value);
}

/// Says what a node shows, in place of what it showed before.
void standsFor(engine::Node& node, std::int64_t number);
template <class Kind>
void standsFor(engine::Node& node, Id<Kind> id) {
    standsFor(node, id.value);
}

/// What is to be seen at a path under a node, the foremost if there are several; nullptr while there is none.
/// Steps are names of widgets, of screens (that of their layout) and pathOf(…), each at any depth below the
/// last.
engine::Node* findShown(engine::Node& under, std::string_view path);

/// Scrolls the views around a node until it is in sight.
void bringIntoView(engine::Node& node);

/// Brings a widget into view and puts the finger on it, so far from its middle. A scene has one finger: it
/// leaves the widget to which it pointed before, and disappears with the new one.
void pointAt(engine::Node& widget, engine::Vec offset = {});
/// The same as soon as the path leads somewhere, for lists that are still being filled.
void pointAt(engine::Node& screen, std::string path, engine::Vec offset = {});
/// The scale of a finger whose tip is at a point of the stage: at the edges it comes from the other side.
engine::Vec fingerScale(engine::Vec tip);
/// The finger on the running scene, or nullptr; and away with it.
engine::Node* GetGuildeAni();
void DeleteGuide();
