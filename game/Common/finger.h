// What the tutorial and "go to" buttons need from a screen. Both point a finger at a widget, which they find
// by its path; the player then taps it himself. They never call into a screen, so a screen needs no hooks for
// them. It only
//
//   - names its widgets, and says what a cell or a point on a map stands for:
//         setSubject(cell, item);                  the path "ItemListLayer/#208" now leads to it
//   - points the finger at a widget, if the caller that opened the screen named a target:
//         pointAt(*this, pathOf(item));           or pointAt(widget("btn_use"))
//   - sends its requests as always. PostPacket() turns one of them into the report
//     that a stage of the tutorial is finished.
#pragma once

#include <string>
#include <string_view>

#include "engine/node.h"
#include "game/Base/ids.h"
#include "game/Base/life.h"

/// Part of a node path: "#208" finds the node whose subject is 208 (see setSubject).
std::string pathOf(std::int64_t number);
template <class Kind>
std::string pathOf(Id<Kind> id) {
    return pathOf(id.value);
}

/// Sets the subject of a node: the number of what it shows, such as an item's id.
void setSubject(engine::Node& node, std::int64_t number);
template <class Kind>
void setSubject(engine::Node& node, Id<Kind> id) {
    setSubject(node, id.value);
}

/// The visible node at a path below `under`, or nullptr. If there are several, it is the first one on the
/// screen in front. The steps of a path are names of widgets, names of screens (a screen has the name of its
/// layout) and pathOf(…). Each step may be at any depth below the one before.
engine::Node* findShown(engine::Node& under, std::string_view path);

/// Scrolls the lists and views around a node until it is visible.
void bringIntoView(engine::Node& node);

/// Scrolls a widget into view and puts the finger on it, at `offset` from its middle. A scene has only one
/// finger, so the one before is removed. The finger disappears with its widget.
void pointAt(engine::Node& widget, engine::Vec offset = {});
/// Points at the widget with this path as soon as it exists, for lists that are still being filled. Gives up
/// after 3 s.
void pointAt(engine::Node& screen, std::string path, engine::Vec offset = {});
/// The scale of a finger with its tip at this point of the stage: near an edge it is mirrored, to stay
/// visible.
engine::Vec fingerScale(engine::Vec tip);
/// The finger on the running scene, or nullptr.
engine::Node* GetGuildeAni();
void DeleteGuide();
