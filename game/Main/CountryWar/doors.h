// The ways to the map of the country war, and the tutorial's tour of it.
#pragma once

#include <functional>

#include "engine/geometry.h"
#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace war {

/// The server has let the lord in, and the map is shown: `Locked` when his own record says that he may not.
enum class Entered { Open = 1, Locked = 2 };

/// Opens the map over the city or the town, whichever is the host, at a city if one is given; a map that is
/// shown already only scrolls there. The server decides, and the lord is told of a refusal.
void OpenCountryWarMap(CityId city = {});
/// The same for one who wants to know, once: `comeIn` when the map is there, `result` unless the server
/// refuses. With `result` a lord to whom the war is still closed is told from which level it is open.
void OpenCountryWarMap(Life& caller, CityId city, std::function<void()> comeIn,
                       std::function<void(Entered)> result);

/// Lays a copy of the land over the running scene, under the tag 600, and flies from the lord's capital to
/// the two others and back. That takes 12.5 seconds, no server and no touches; a lord without a country is
/// not called back.
void Fun_CameraMoveByMainCity(Life& caller, std::function<void()> done);
/// Where a city of that copy is on the screen. It differs on a wide phone: point at this.
engine::Vec Fun_GetWorldPosByCityID(CityId city);
/// The copy stays until this.
void Fun_ExitCountryWarScene();

/// The town near the lord's capital for which the tutorial's siege is fought.
CityId besiegedTown();
/// Lays a siege over the running scene, in which the lord duels with Sima Yi for ever. After 30 seconds it is
/// `stalled`. A tap on "AtkCityWarScene/btn_fight" takes it away and calls `joined`; no other does anything.
void CreateGuideGuanZhan(Life& caller, std::function<void()> stalled, std::function<void()> joined);

} // namespace war
