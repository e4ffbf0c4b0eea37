// The pieces of which screens about generals are made: his figure, his header, the marks of his relations,
// his skills, and the list with two of them in a row.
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

/// His figure with its feet on a place, instead of the one that stood there. He plays a movement and then
/// stands. One who would stand taller than `headroom` is drawn smaller.
engine::Figure& PlayGeneralAnimationByGeneralId(GeneralId general, engine::Node& place,
                                                fight::Ani_Def_Key key, float scale,
                                                std::optional<float> headroom = {});
/// One more movement of such a figure, once, even if it is made to loop; `then` comes when he stands again.
void perform(engine::Figure& figure, GeneralId general, fight::Ani_Def_Key key,
             std::function<void()> then = {});
/// What taps on his figure step through.
std::vector<fight::Ani_Def_Key> GetAniKeyDef(Grid general);

/// "Lv.24"
std::string levelText(Count level);
/// `Image_Country` and `Image_Type`; a badge that he has not is hidden.
void showBadges(View header, GeneralId general);
/// On the layout RelationMarks.
void showRelationMarks(View marks, Grid general);
/// On the layout GeneralSkills.
void showSkills(View skills, GeneralId general);

/// What training has brought rises from a point of the stage, a line for each: "生命" + `plus` + "10".
void floatGains(const AttrGains& gains, std::string_view plus, engine::Vec top);
/// Shows `words` on a note while a finger rests on a node, so far from its middle. The note is the layout's.
void tellWhileHeld(engine::Node& held, engine::Node& note, std::string words, engine::Vec offset);

/// Two generals in a row. The marks among the entries become one line with the caption.
void fillGeneralList(engine::ListView& list, const std::vector<GeneralListEntry>& entries,
                     std::string caption, std::function<void(const GeneralListEntry&)> tapped);

} // namespace generals
