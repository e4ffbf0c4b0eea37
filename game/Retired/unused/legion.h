// What the legion can do and nothing asks for so far.
#pragma once

#include <functional>
#include <string_view>

#include "game/Base/life.h"
#include "game/serverDB/corps.h"

namespace legion {

/// Whether a kingdom is so much stronger than one of the others that no legion should go over to it.
bool CheckCountryPower(int country, Count wei, Count shu, Count wu);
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

/// A mercenary's card, whose button does nothing.
void MercenaryInfoLayer(Life& opener, std::string_view name, std::string_view picture, Count power,
                        Count price);

} // namespace legion
