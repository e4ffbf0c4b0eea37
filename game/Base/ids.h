// Each kind of id has its own type, so that ids cannot be mixed up. For example, a Grid identifies one object
// that a lord owns, and an ItemId a row of the table `item`.
#pragma once

#include <compare>
#include <cstdint>
#include <functional>

template <class Kind>
struct Id {
    std::int64_t value = 0;

    constexpr Id() = default;
    constexpr explicit Id(std::int64_t value) : value(value) {}
    constexpr explicit operator bool() const { return value > 0; }
    constexpr auto operator<=>(const Id&) const = default;
};

template <class Kind>
struct std::hash<Id<Kind>> {
    std::size_t operator()(Id<Kind> id) const { return std::hash<std::int64_t>()(id.value); }
};

using Count = std::int64_t; ///< prices, amounts and times

using Grid = Id<struct GridKind>;         ///< one owned object: a general, a piece of equipment, a stack
using ItemId = Id<struct ItemKind>;       ///< a row of `item`
using EquipId = Id<struct EquipKind>;     ///< a row of `equipt`
using GeneralId = Id<struct GeneralKind>; ///< a row of `general`
using MonsterId = Id<struct MonsterKind>; ///< a row of `monst`
using ImageId = Id<struct ImageKind>;     ///< a row of `resimg`
using CoinId = Id<struct CoinKind>;       ///< a row of `coin`; 0: not a currency but an item
using ConsumeId = Id<struct ConsumeKind>; ///< a row of `consume`
using RewardId = Id<struct RewardKind>;   ///< a row of `pointreward`
using TipId = Id<struct TipKind>;         ///< a row of `message`
using SceneId = Id<struct SceneKind>;     ///< the servers' id of a scene: `ID` in `scence`
using PointIndex = Id<struct PointKind>;  ///< a point's number in its scene (a part of the campaign), from 1
using Position = Id<struct PositionKind>; ///< a position of the formation, 1 to 6
using Slot = Id<struct SlotKind>;         ///< an equipment slot of a position of the formation, 1 to 6
using CityId = Id<struct CityKind>;       ///< a city of the war map
using TeamId = Id<struct TeamKind>;       ///< one of the lord's war teams
using PlayerId = Id<struct PlayerKind>;   ///< any player's lord
using CorpsId = Id<struct CorpsKind>;     ///< a legion

using ShopId = Id<struct ShopIdKind>;         ///< a row of `shop`
using GoodsGrid = Id<struct GoodsGridKind>;   ///< a cell of a shop: `GoodsIndexes` in `goods`
using SceneIndex = Id<struct SceneIndexKind>; ///< a row of `scence`; the servers use its SceneId instead
using PointId = Id<struct PointIdKind>;       ///< a row of `point`
using RuleId = Id<struct RuleIdKind>;         ///< a row of `scenerule`
using SkillId = Id<struct SkillIdKind>;       ///< a skill of a general or a monster
using RelationId = Id<struct RelationIdKind>; ///< a relation of a general to others, or to equipment
using SuitId = Id<struct SuitIdKind>;         ///< a set of equipment
using TalkId = Id<struct TalkIdKind>;         ///< a line of a story's dialogue
using NoticeId = Id<struct NoticeIdKind>;     ///< an announcement
