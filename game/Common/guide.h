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
/// leaves the widget that it was on, and ends with this one.
void pointAt(engine::Node& widget, engine::Vec offset = {});
/// The same as soon as the path leads somewhere, for lists that are still being filled.
void pointAt(engine::Node& screen, std::string path, engine::Vec offset = {});
/// The scale of a finger whose tip is at a point of the stage: at the edges it comes from the other side.
engine::Vec fingerScale(engine::Vec tip);
/// The finger on the running scene, or nullptr; and away with it.
engine::Node* GetGuildeAni();
void DeleteGuide();

// The tutorial.

enum Enum_NewGuide_Type : int {
    Enum_NewGuide_Type_1 = 1, ///< film, tour and first battle
    Enum_NewGuide_Type_2,     ///< a draw for silver
    Enum_NewGuide_Type_3,     ///< one for gold
    Enum_NewGuide_Type_4,     ///< a general into position 2
    Enum_NewGuide_Type_5,     ///< and one into position 3
    Enum_NewGuide_Type_6,     ///< an item used
    Enum_NewGuide_Type_7,     ///< a general's level raised
    Enum_NewGuide_Type_8,     ///< a daily mission claimed
    Enum_NewGuide_Type_9,     ///< another one
    Enum_NewGuide_Type_10,    ///< the first point of the campaign
    Enum_NewGuide_Type_11,    ///< the second
    Enum_NewGuide_Type_12,    ///< the third
    Enum_NewGuide_Type_13,    ///< a mission of the main line claimed
    Enum_NewGuide_Type_14,    ///< equipment put on
    Enum_NewGuide_Type_15,    ///< and strengthened
};

/// The stage after the highest one that the server has accepted: beyond the last when the tutorial is over.
int GetCurServerProcess();
/// Whether the tutorial leads this lord.
bool GetBGuide();

/// Reports a stage. The first is reported at once. For all others, the next request of the stage's action
/// that any screen sends while `life` lasts travels as the report, and is answered as it always is.
void PostPacket(Life& life, Enum_NewGuide_Type stage);
