// The retired screens that need nothing but to be opened. Those of the legion show what the caches hold, so
// whoever opens one asks for that first.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/life.h"
#include "game/Main/Corps/CorpsContentData.h"

namespace retired {

// Prototypes on fixed values.
void createGrogShopLayer();
void createArenaMgrLayer();
void CreateMissionLayer();
void ShowCorpsCoceralLayer();

/// The figures that the lord could take in the contest.
void CreateCompetitionImageSelect(Life& opener);
/// Asks how the kingdoms stand, and lets the lord go over to another.
void ToDesertCountry(Life& opener);

// The legion.
void ShowInfoSettingLayer();
/// Has the open settings show the icon that is kept on the device.
void upSetCorpsIcon();
/// The icons in a second mode, which nobody selects: any pick does no more than that.
void ShowChangedIconInfoLayer(Life& opener);
/// The two popups of the settings, to which no button leads. A kingdom is chosen on Mondays only.
void ShowCampLayer(Life& opener);
void ShowCorpsChangeNameLayer(Life& opener);
void CreateMemberLayer(legion::C_MemberStatus tab);
/// The same layout, with nothing but the way back.
void ShowMemberLayer();
void showDynamicLayer(Life& opener);
void showMercenaryLayer();
void CreateShopLayer();
/// It lists plunder fragments in place of technologies.
void createTeachLayer();

} // namespace retired
