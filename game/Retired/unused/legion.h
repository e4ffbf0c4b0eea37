// What the legion can do and nothing asks for so far.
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

/// "魏国", "蜀国", "吴国"; "" for any other.
std::string_view checkCampCountry(int country);

/// Applies to a legion, or withdraws the application that the lord has `made`, and tells what came of it.
enum class Application { Sent, Joined, Withdrawn };
void ApplyCorpsCallBack(Life& caller, const CorpsSummary& corps, bool made,
                        std::function<void(Application)> then);

// Kept on the device.
void ChangeIcon(ImageId icon);
ImageId GetCorpsIconID();
void SaveCorpsInfo(const CorpsSummary& corps);
void SaveCountryID(int country);
void SetApplySet(bool set);
bool GetApplySet();
bool GetCheckBoxStatus();
/// From 04:05 until that hour ends, the count of donations that is kept there begins anew.
void resetCountFree();

/// Lays a row of `technolog` over a widget: its icon with its level, and its name below.
void ShowScienceItemIcons(engine::Node& place, TableRow technology);
/// Starts a research, and tells how many seconds it takes.
void UpdateTime(Life& caller, Science_Type type, std::function<void(Count seconds)> started);

/// Rows of `technolog` by their technology; and each of several lists so.
void SortScienceItemData(std::vector<TableRow>& rows, bool descending);
std::vector<std::vector<TableRow>> GetSortScienceTypeList(std::vector<std::vector<TableRow>> lists,
                                                          bool descending);

/// Speeding up, were it paid by a row of `consume` and not by an item.
struct SpeedUpPrice {
    Count minutes = 0;
    Price price;
};
SpeedUpPrice GetSpeedUpData();

/// A candidate's price, were it named by an effect of the camp, and the rebate of his position.
struct CandidatePrice {
    ConsumeId consume;
    Price price;
    Count rebate = 0;
};
CandidatePrice GetTeffectPara(Count effect, int position);

/// A mercenary's card, whose button does nothing.
void MercenaryInfoLayer(Life& opener, std::string_view name, std::string_view picture, Count power,
                        Count price);

} // namespace legion
