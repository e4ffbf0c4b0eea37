// The parts that screens about generals share: figure, header, marks for relations, skills, and a list with
// two generals per row.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/figure.h"
#include "engine/scroll.h"
#include "game/Common/view.h"
#include "game/Fight/definitions.h"
#include "game/Main/Wujiang/GeneralListLogic.h"
#include "game/Main/Wujiang/training.h"

namespace generals {

/// Puts the general's figure on a node, with its feet at the node's origin, and replaces the figure that was
/// there. The figure plays the movement `key` once and is then idle. Figures taller than `maxHeight` are
/// scaled down.
engine::Figure& PlayGeneralAnimationByGeneralId(GeneralId general, engine::Node& place,
                                                fight::Ani_Def_Key key, float scale,
                                                std::optional<float> maxHeight = {});
/// Plays a movement of a general's figure once, even if it is made to loop. Then the figure is idle and
/// `then` is called.
void perform(engine::Figure& figure, GeneralId general, fight::Ani_Def_Key key,
             std::function<void()> then = {});
/// The movements that the player sees by tapping the figure repeatedly.
std::vector<fight::Ani_Def_Key> GetAniKeyDef(Grid general);

/// A level as "Lv.24".
std::string levelText(Count level);
/// Shows `Image_Country` and `Image_Type`, or hides them if the general has no such badge.
void showBadges(View header, GeneralId general);
/// Shows a mark for each active relation, on a node with the layout RelationMarks.
void showRelationMarks(View marks, Grid general);
/// Shows a general's skills on a node with the layout GeneralSkills.
void showSkills(View skills, GeneralId general);

/// Shows the gains of a training as rising lines of text, one per attribute: "生命" + `plus` + "10". The
/// first line starts at `top` on the stage.
void floatGains(const AttrGains& gains, std::string_view plus, engine::Vec top);
/// While the player holds a finger on the node `held`, shows `note` with the text `words`, at `offset` from
/// the middle of `held`. `note` is a widget of the layout.
void showWhileHeld(engine::Node& held, engine::Node& note, std::string words, engine::Vec offset);

/// Fills a list with two generals per row. One or two successive `Caption` entries become a single row, which
/// shows the caption.
void fillGeneralList(engine::ListView& list, const std::vector<GeneralListEntry>& entries,
                     std::string caption, std::function<void(const GeneralListEntry&)> tapped);

} // namespace generals
