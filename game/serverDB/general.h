// The lord's generals, including the one who represents the lord himself.
#pragma once

#include "game/serverDB/cache.h"
#include "game/serverDB/fighter.h"

struct GeneralRecord : FighterValues {
    ::Grid Grid;
    GeneralId ItemID;
    FighterTalent talent;
    FighterSkill skill;
    std::array<std::array<Count, 1>, 5> fate{};

    bool operator==(const GeneralRecord&) const = default;
    /// How far one of the relations 1 to 5 is solidified. A fully solidified relation is always active.
    Count GetRelationSolidValue(int relation) const {
        return relation < 1 || relation > 5 ? 0 : fate[relation - 1][0];
    }
};
template <>
inline constexpr auto wire<GeneralRecord> =
    fields<&GeneralRecord::Grid, fields<nullptr, nullptr, nullptr>, &GeneralRecord::ItemID,
           wire<FighterValues>, &GeneralRecord::talent, &GeneralRecord::skill, &GeneralRecord::fate>;

/// The lord's generals. For a general whom he does not have, the functions return an empty record, an empty
/// id or false.
struct Generals : GridList<GeneralRecord> {
    const GeneralRecord& GetTableByTempId(GeneralId general) const {
        return first(&GeneralRecord::ItemID, general);
    }
    ::Grid GetGridByTempId(GeneralId general) const { return GetTableByTempId(general).Grid; }
    bool GetIsHaveWJ(GeneralId general) const { return bool(GetGridByTempId(general)); }
    bool IsMainGeneralByTempID(GeneralId general) const { return GetTableByTempId(general).MainStay; }

    GeneralId GetTempIdByGrid(::Grid grid) const { return get(grid).ItemID; }
    bool IsMainGeneral(::Grid grid) const { return get(grid).MainStay; }
};

extern ServerCache<Generals> server_generalDB;
