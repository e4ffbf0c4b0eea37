// Opens the map of the country war, and the two scenes of the war that the tutorial shows.
#pragma once

#include <functional>

#include "engine/geometry.h"
#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace war {

/// The result of the client's own check whether the lord has unlocked the war. It is reported only after the
/// server has admitted him.
enum class Entered { Open = 1, Locked = 2 };

/// Opens the map over the lord's city or his legion's town, and scrolls it to `city` if one is given. If the
/// map is already open, it only scrolls. If the server refuses, the player is told.
void OpenCountryWarMap(CityId city = {});
/// Like the overload above. Calls `opened` when the map is shown, and `result` when the server has admitted
/// the lord, each at most once. If `result` is given and the lord's level is too low for the war, he is also
/// told which level he needs.
void OpenCountryWarMap(Life& caller, CityId city, std::function<void()> opened,
                       std::function<void(Entered)> result);

/// Puts a copy of the war map over the running scene, with the tag 600, and pans from the lord's capital to
/// the two others and back. This takes 12.5 seconds and needs neither server nor touches. `done` is not
/// called for a lord without a country.
void Fun_CameraMoveByMainCity(Life& caller, std::function<void()> done);
/// Where the tutorial's copy of the war map shows a city on the screen, for the tutorial's finger. The
/// position differs on wide phones.
engine::Vec Fun_GetWorldPosByCityID(CityId city);
/// Removes the tutorial's copy of the war map, which otherwise stays in front of the scene.
void Fun_ExitCountryWarScene();

/// The city near the lord's capital that is besieged in the tutorial.
CityId besiegedTown();
/// Opens a siege over the running scene, in which the lord fights an endless duel with Sima Yi. Calls
/// `stalled` after 30 seconds. A tap on "AtkCityWarScene/btn_fight" closes the siege and calls `joined`; all
/// other taps do nothing.
void CreateGuideGuanZhan(Life& caller, std::function<void()> stalled, std::function<void()> joined);

} // namespace war
