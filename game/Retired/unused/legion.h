// Functions of the legion that no current screen uses.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "game/Base/life.h"
#include "game/Common/view.h"
#include "game/Main/Corps/price.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/corps.h"
#include "game/serverDB/science.h"

namespace legion {

/// The name of a kingdom: "魏国", "蜀国" or "吴国"; "" for any other number.
std::string_view checkCampCountry(int country);

enum class Application { Sent, Joined, Withdrawn };
/// Applies to a legion. If the lord has already applied (`made`), withdraws the application instead. `then`
/// is called with the result, but not if the legion is closed to him or the server refuses.
void ApplyCorpsCallBack(Life& caller, const CorpsSummary& corps, bool made,
                        std::function<void(Application)> then);

// These functions save and read values on the device.
void ChangeIcon(ImageId icon);
ImageId GetCorpsIconID();
void SaveCorpsInfo(const CorpsSummary& corps);
void SaveCountryID(int country);
void SetApplySet(bool set);
bool GetApplySet();
bool GetCheckBoxStatus();
/// Resets the stored number of donations to the daily maximum, but only between 04:05 and 04:59.
void resetCountFree();

/// Adds a technology (a row of `technolog`) to a widget: its icon with its level, and its name below.
void ShowScienceItemIcons(engine::Node& place, TableRow technology);
/// Starts a research, and calls back with its duration.
void UpdateTime(Life& caller, Science_Type type, std::function<void(Count seconds)> started);

/// Sorts rows of `technolog` by `TechnologyID`. GetSortScienceTypeList() sorts each of its
/// lists separately.
void SortScienceItemData(std::vector<TableRow>& rows, bool descending);
std::vector<std::vector<TableRow>> GetSortScienceTypeList(std::vector<std::vector<TableRow>> lists,
                                                          bool descending);

/// The price of speeding up a research according to a row of `consume`. At present this row is missing,
/// because the lord pays with an item instead.
struct SpeedUpPrice {
    Count minutes = 0;
    Price price;
};
SpeedUpPrice GetSpeedUpData();

/// The price and the discount (`rebate`) for hiring the mercenary at a position in the camp. `effect` is a
/// row of the table `effect`, which has one price for each position. At present only the discount depends on
/// the position.
struct CandidatePrice {
    ConsumeId consume;
    Price price;
    Count rebate = 0;
};
CandidatePrice GetTeffectPara(Count effect, int position);

/// A popup about a mercenary. Its button to dismiss him does nothing.
void MercenaryInfoLayer(Life& opener, std::string_view name, std::string_view picture, Count power,
                        Count price);

} // namespace legion
