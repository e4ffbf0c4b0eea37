// What the lord carries: items in stacks, and equipment piece by piece (treasures included).
#pragma once

#include <vector>

#include "game/Network/wire.h"
#include "game/serverDB/general.h"

struct ItemRecord {
    ::Grid Grid;
    ObjectUID Info01{};
    int Type = 0; ///< `E_BAGITEM_TYPE`, by which the bag's tabs choose
    ItemId ItemID;
    int RuleID = 0, BindID = 0;
    Count Price = 0;
    std::array<Count, 1> Info02{};
    struct Stack {
        ::Count Count = 0;
        int EventType = 0; ///< what using it does
        bool operator==(const Stack&) const = default;
    } Info03;
    bool operator==(const ItemRecord&) const = default;
};

struct EquipRecord {
    ::Grid Grid;
    ObjectUID Info01{};
    EquipId TempID;
    int RuleID = 0, BindID = 0;
    Count Price = 0;
    /// One attribute. Lines 1 and 2 are the piece's own, the others come from reforging.
    struct Line {
        int Type = 0;
        Count Value = 0;
        Count Add_Value = 0;  ///< added by reforging
        Count Add_Valued = 0; ///< a reforging result that waits for the lord's choice
        bool operator==(const Line&) const = default;
    };
    struct State {
        ::GeneralId GeneralID;
        int SetNum = 0, NeedLevel = 0;
        int Updatlevel = 0; ///< strengthened to this level
        int protect = 0;
        Count xilian = 0, xilianLucky = 0, xilianTimes = 0;
        int xilianFrontType = 0;
        Count xilianFrontTimes = 0;
        Count exp = 0; ///< of a treasure
        std::vector<Line> Info01;
        bool operator==(const State&) const = default;
    } Info02;
    bool operator==(const EquipRecord&) const = default;
};

template <>
inline constexpr auto wire<ItemRecord::Stack> = std::tuple{&ItemRecord::Stack::Count, &ItemRecord::Stack::EventType};
template <>
inline constexpr auto wire<ItemRecord> =
    std::tuple{&ItemRecord::Grid, &ItemRecord::Info01, &ItemRecord::Type, &ItemRecord::ItemID, &ItemRecord::RuleID,
               &ItemRecord::BindID, &ItemRecord::Price, &ItemRecord::Info02, &ItemRecord::Info03};
template <>
inline constexpr auto wire<EquipRecord::Line> = std::tuple{&EquipRecord::Line::Type, &EquipRecord::Line::Value,
                                                           &EquipRecord::Line::Add_Value, &EquipRecord::Line::Add_Valued};
template <>
inline constexpr auto wire<EquipRecord::State> = [] {
    using S = EquipRecord::State;
    return std::tuple{&S::GeneralID, &S::SetNum, &S::NeedLevel, &S::Updatlevel, &S::protect, &S::xilian, &S::xilianLucky,
                      &S::xilianTimes, &S::xilianFrontType, &S::xilianFrontTimes, &S::exp, &S::Info01};
}();
template <>
inline constexpr auto wire<EquipRecord> =
    std::tuple{&EquipRecord::Grid, &EquipRecord::Info01, &EquipRecord::TempID, &EquipRecord::RuleID,
               &EquipRecord::BindID, &EquipRecord::Price, &EquipRecord::Info02};

extern ServerCache<GridList<ItemRecord>> server_itemDB;
extern ServerCache<GridList<EquipRecord>> server_equipDB;
