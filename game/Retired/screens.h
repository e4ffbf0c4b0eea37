// Functions that open retired screens. The legion's screens show what is in the caches, so request the
// legion's data first.
#pragma once

#include "game/Base/ids.h"
#include "game/Base/life.h"
#include "game/Main/Corps/CorpsContentData.h"

namespace retired {

// Prototypes with fixed values.
void createGrogShopLayer();
void createArenaMgrLayer();
void CreateMissionLayer();
void ShowCorpsCoceralLayer();

/// A popup to choose the lord's figure for the contest. It only previews the figures: nothing is saved.
void CreateCompetitionImageSelect(Life& opener);
/// Requests the strengths of the kingdoms, and opens the popup to join another kingdom.
void ToDesertCountry(Life& opener);

// The legion.
void ShowInfoSettingLayer();
/// Updates the icon in the open settings screen to the one that is stored on the device.
void upSetCorpsIcon();
/// Opens the icon picker, but the chosen icon is not saved: choosing one only calls upSetCorpsIcon().
void ShowChangedIconInfoLayer(Life& opener);
/// Two popups of the legion's settings that have no button there. The kingdom can be chosen only on Mondays.
void ShowCampLayer(Life& opener);
void ShowCorpsChangeNameLayer(Life& opener);
void CreateMemberLayer(legion::C_MemberStatus tab);
/// The layout of the member list without any members. Only the close button works.
void ShowMemberLayer();
void showDynamicLayer(Life& opener);
void showMercenaryLayer();
void CreateShopLayer();
/// A mock-up of the screen of the legion's technologies. It lists plunder fragments in place of technologies.
void createTeachLayer();

} // namespace retired
