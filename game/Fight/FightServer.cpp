// All fighters are built from a `Fighter`, the form in which servers send them. Generals and monsters from
// the tables are converted to it first, so that the same limits apply to all.
#include "game/Fight/FightServer.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/log.h"
#include "game/serverDB/DataTable.h"

namespace fight {

namespace {

/// Generals and monsters who have no id from the server get ids above these numbers; generals who join during
/// a battle get -1.
constexpr std::int64_t localGenerals = 10000, localMonsters = 20000;
constexpr int guardianEntry = 5; ///< index of the guardian in a line-up

// Limits for the values that servers send. They prevent division by 0, attacks in every frame and overflowing
// sums.
constexpr double shortestCoolDown = .1, largestValue = 1e12, largestFactor = 1e6;
constexpr double longestReach = 3000;
double bounded(double value, double most = largestValue) { return std::clamp(value, -most, most); }

Count CreateBattleID() {
    static Count last = 200000;
    return ++last;
}

// Converts table rows to the form in which servers send fighters.

FighterTalent talentOf(std::int64_t id) {
    TableRow row = table("talent").getDataById(id);
    return {int(id),
            row.fraction("attack", 1),
            row.fraction("wufang", 1),
            row.fraction("fafang", 1),
            row.fraction("hp", 1),
            row.fraction("duoshan"),
            row.fraction("crit"),
            row.fraction("shipo"),
            row.fraction("mingzhong")};
}

FighterSkill skillOf(std::int64_t id) {
    TableRow row = table("skill").getDataById(id);
    auto number = [&](const char* column) { return int(row.number(column)); };
    return {int(id),
            number("resID"),
            number("hurt_type"),
            number("power_type"),
            number("site"),
            number("type"),
            row.fraction("paramete"),
            row.fraction("ratio"),
            row.fraction("timecd"),
            number("anger_back"),
            number("engine_back"),
            number("dis"),
            number("buff_times"),
            row.fraction("buff_cd"),
            number("buff_chance")};
}

/// The columns that `general` and `monst` have in common.
Fighter commonValues(TableRow row, int level) {
    Fighter out;
    out.Lv = level;
    out.PoweType = int(row.number("attribute"));
    out.HitDis = row.fraction("dis");
    out.Colour = int(row.number("Colour"));
    out.WuLi = int(row.number("attack"));
    out.ZhiLi = int(row.number("wisdom"));
    out.TiLi = int(row.number("strength"));
    out.Init_anger = row.number("anger");
    out.Init_engine = row.number("engine");
    out.back_Lift = row.number("blood_back");
    out.back_engine = row.number("engine_back");
    out.add_gongji = row.number("add_gongi");
    out.add_fangyu = row.number("add_fangyu");
    out.talent = talentOf(row.number("talent"));
    return out;
}

/// The four values that depend on level and talent.
struct Stats {
    double life, attack, physical, magic;

    Stats timesTalent(const Fighter& of) const {
        return {life * (1 + (of.TiLi - 50) * 0.01) * of.talent.BloodRatio, attack * of.talent.HurtRatio,
                physical * of.talent.PyhDefRatio, magic * of.talent.MagicDefRatio};
    }
};

Stats statsAtLevel(const Fighter& general) {
    TableRow row = table("general").getDataById(general.ItemID);
    double level = general.Lv;
    return Stats{row.fraction("init_lift") + 50 * level, row.fraction("init_gongji") + 10 * level,
                 row.fraction("init_wufang") + 5 * level, row.fraction("init_fafang") + 5 * level}
        .timesTalent(general);
}

// Fighters.

Skill checked(const FighterSkill& sent) {
    return {.m_skillid = sent.ID,
            .m_skillresid = sent.ResID,
            .m_skill_type = sent.Skill_hurt_type,
            .m_power_type = sent.Skill_power_type,
            .m_site = Site_Type(sent.Skill_site),
            .m_type = sent.Skill_type,
            .m_paramete = bounded(sent.Skill_paramete, largestFactor),
            .m_ratio = bounded(sent.Skill_ratio, largestFactor),
            .m_timecd = std::max(shortestCoolDown, bounded(sent.Skill_timecd, largestFactor)),
            .m_SkillRadius = sent.Skill_dis,
            .m_anger_back = sent.Skill_anger_back,
            .m_engine_back = sent.Skill_engine_back,
            .m_bufftimes = sent.Skill_buff_times,
            .m_buffcd = bounded(sent.Skill_buff_cd, largestFactor),
            .m_buffchace = sent.Skill_buff_chance};
}

/// `row` is the fighter's row of `general` or `monst`. Returns an empty slot if that row or his figure is
/// unknown.
FighterData build(const Fighter& from, TableRow row, Stats stats) {
    FighterData out;
    if (!row || from.TempID < 0 || !table("AnimationData").getDataById(from.TempID)) {
        engine::log("fight: unknown template or figure {}: its slot stays empty", from.TempID);
        return out;
    }
    out.m_Serverid = from.Serial;
    out.m_TempID = row.id();
    out.m_TempResid = from.TempID;
    out.m_name = row.text("Name");
    out.colour = int(row.number("Colour"));
    out.m_State_immune = row.id<DamageState>("State_immune");
    out.m_level = from.Lv;
    out.m_star = from.Star;
    out.m_attribute = from.PoweType;
    out.m_attack = from.WuLi;
    out.m_wisdom = from.ZhiLi;
    out.m_strength = from.TiLi;
    out.m_gongji = bounded(stats.attack);
    out.m_wufang = bounded(stats.physical);
    out.m_fafang = bounded(stats.magic);
    out.m_curblood = out.m_allblood = std::max(1., bounded(stats.life));
    out.m_add_gongji = bounded(double(from.add_gongji));
    out.m_add_fangyu = bounded(double(from.add_fangyu));
    out.m_anger = Count(bounded(double(from.Init_anger)));
    out.m_engine = Count(bounded(double(from.Init_engine)));
    out.m_blood_back = Count(bounded(double(from.back_Lift)));
    out.m_engine_back = Count(bounded(double(from.back_engine)));
    out.m_Dis = std::clamp(from.HitDis, 0., longestReach);
    const FighterTalent& talent = from.talent;
    out.m_Talent = {
        talent.TalentID,   talent.HurtRatio,  talent.PyhDefRatio,    talent.MagicDefRatio, talent.BloodRatio,
        talent.DodgeRatio, talent.FatalRatio, talent.MagicDiscovery, talent.HitRatio};
    std::ranges::transform(from.skills, out.m_SkillData.begin(), checked);
    return out;
}

FighterData general(const Fighter& from, Stats stats) {
    if (!from.ItemID) return {};
    TableRow row = table("general").getDataById(from.ItemID);
    FighterData out = build(from, row, stats);
    out.m_FightPosType = row.id<FightPosType>("Pos");
    out.m_power = 2 * out.m_gongji + out.m_wufang + out.m_fafang + 0.2 * out.m_allblood;
    return out;
}

/// Whether a fighter's level or one of his skills is missing, because the server sent only the first part of
/// his values. Guardians only use their engine skill, so their other skills may be missing.
bool incomplete(const LineUp& lineUp, int entry) {
    const Fighter& sent = lineUp[std::size_t(entry)];
    auto used =
        std::span(sent.skills).subspan(entry == guardianEntry ? std::size_t(SkillSlot::Engine) - 1 : 0);
    return sent.ItemID && (sent.Lv < 1 || std::ranges::count(used, FighterSkill()) > 0);
}

FighterData recruit(GeneralId id, std::int64_t serverId) {
    Fighter values = generalAt(id, 1);
    values.Serial = serverId;
    values.Star = int(table("general").getDataById(id).number("star"));
    return general(values, statsAtLevel(values));
}

enum class Talents { Carried, Applied };

FighterData monster(MonsterId id, FightPos pos, Talents talents) {
    if (!id) return {};
    TableRow row = table("monst").getDataById(id);
    Fighter values = commonValues(row, int(row.number("Level")));
    values.Serial = localMonsters + pos.value - (IsHufa(pos) ? Fight_hufa_TagID_Root : 0);
    values.TempID = int(row.number("resID"));
    values.Star = 1;
    values.skills = {
        skillOf(row.number("attack_id")), skillOf(row.number("skill_ID")), skillOf(row.number("engine_ID"))};
    Stats plain{row.fraction("Hp"), row.fraction("gongji"), row.fraction("wufang"), row.fraction("fafang")};
    Stats stats = talents == Talents::Applied ? plain.timesTalent(values) : plain;
    if (IsHufa(pos)) stats.life = plain.life;

    FighterData out = build(values, row, stats);
    out.monster = true;
    out.scale = float(row.fraction("Scale", 1));
    out.m_DropItemID = row.number("DropID");
    return out;
}

// Records.

FightPos entryOf(int side, int entry) {
    return entry == guardianEntry ? guardianOf(side) : fighterAt(side, entry + 1);
}

TableRow pointOf(SceneId scene, PointIndex index) {
    const DataTable& scenes = table("scence");
    TableColumn column("ID_#", index.value);
    return scenes.has(column) ? table("point").getDataById(scenes.first("ID", scene).number(column))
                              : TableRow();
}

std::optional<BattleData> InittabBattleData(Origin origin, TableRow point, Count battle) {
    auto waves = point.number("times");
    if (waves < 1 || waves > MaxWaves || !table("SceneData").getDataById(point.number("ResID"))) return {};
    BattleData record;
    record.origin = origin;
    record.m_checkpointID = point.id<PointId>();
    record.m_SceneID = int(point.number("ResID"));
    record.m_AllTimes = int(waves);
    record.m_Battle_ID = battle;
    return record;
}

void addMonsters(BattleData& record, TableRow point, Talents talents) {
    for (int wave = 1; wave <= record.m_AllTimes; ++wave) {
        for (FightPos pos : positionsOf(wave))
            record.GetTeamData(pos) =
                monster(point.id<MonsterId>({"POS_#_#", wave, slotOf(pos)}), pos, talents);
        FightPos guardian = guardianOf(wave);
        record.GetTeamData(guardian) = monster(point.id<MonsterId>({"hufa_#", wave}), guardian, talents);
    }
}

void addLineUp(BattleData& record, int side, const LineUp& lineUp) {
    for (int entry = 0; entry <= guardianEntry; ++entry) {
        if (incomplete(lineUp, entry)) continue;
        const Fighter& sent = lineUp[std::size_t(entry)];
        FighterData& one = record.GetTeamData(entryOf(side, entry)) =
            general(sent, {sent.Init_Lift, sent.Init_gongji, sent.Init_wufang, sent.Init_fafang});
        // Only in battles between lords do fighters start with the wounds of their last battle.
        if (!record.IsPKScene() || !one || entry == guardianEntry) continue;
        if (std::isinf(sent.curBlood)) engine::log("m_curblood error");
        one.m_curblood = std::clamp(sent.curBlood, 0., one.m_allblood);
    }
}

std::optional<BattleData> localRecord(Origin origin, TableRow point,
                                      const std::array<MatrixFighter, 6>& formation) {
    auto record = InittabBattleData(origin, point, CreateBattleID());
    if (!record) return {};
    for (int entry = 0; entry <= guardianEntry; ++entry)
        if (auto [grid, id] = formation[std::size_t(entry)]; id)
            record->GetTeamData(entryOf(ownSide, entry)) =
                recruit(id, entry == guardianEntry ? localGenerals + 1 : grid.value);
    addMonsters(*record, point, Talents::Carried);
    return record;
}

} // namespace

Fighter generalAt(GeneralId general, int level) {
    TableRow row = table("general").getDataById(general);
    Fighter out = commonValues(row, level);
    out.ItemID = general;
    out.Serial = general.value;
    out.TempID = int(row.number("ResID"));
    out.Quality = int(row.number("quality"));
    out.Init_duoshan = row.number("init_duoshan");
    out.Init_crit = row.number("init_crit");
    out.Init_shipo = row.number("init_shipo");
    out.skills = {
        skillOf(row.number("attack_ID")), skillOf(row.number("skill_ID")), skillOf(row.number("Engine_ID"))};
    Stats stats = statsAtLevel(out);
    out.curBlood = out.Init_Lift = std::llround(stats.life);
    out.Init_gongji = std::llround(stats.attack);
    out.Init_wufang = std::llround(stats.physical);
    out.Init_fafang = std::llround(stats.magic);
    return out;
}

std::optional<BattleData> InitServerFightData(const BattleBegin& begin, BattleKind kind) {
    TableRow point = pointOf(begin.scene, begin.point);
    auto record = InittabBattleData({kind, begin.scene, begin.point}, point, begin.battle);
    if (!record) return {};
    record->m_dropList = begin.drops;
    for (auto& drops : record->m_dropList)
        std::erase_if(drops, [](ItemAmount drop) {
            return drop.count <= 0 || drop.count > Count(largestValue) || !table("item").getDataById(drop.id);
        });
    addLineUp(*record, ownSide, begin.team);
    addMonsters(*record, point, Talents::Applied);
    return record;
}

std::optional<BattleData> InitServerPKData(const ServerBattle& decided, BattleKind kind) {
    // Without all values of all fighters, the battle could end differently than the server decided.
    for (int entry = 0; entry <= guardianEntry; ++entry)
        if (incomplete(decided.team, entry) || incomplete(decided.enemies, entry)) return {};
    auto record = InittabBattleData(
        {kind, decided.scene, decided.point}, pointOf(decided.scene, decided.point), decided.battle);
    if (!record) return {};
    record->m_AllTimes = 1; // the other lord's team is a single wave
    record->m_pk_rewardID = decided.reward;
    record->m_PKData.rolls = decided.rolls;
    if (decided.result == 0 || decided.result == 1) record->m_PKData.result = FightResult(decided.result);
    addLineUp(*record, ownSide, decided.team);
    addLineUp(*record, 1, decided.enemies);
    return record;
}

std::optional<BattleData> InitCGFightData(PointId point, const std::array<MatrixFighter, 6>& formation) {
    return localRecord({BattleKind::Tutorial}, table("point").getDataById(point), formation);
}

bool CreatPlayData(BattleData& record, FightPos pos, GeneralId general) {
    if (!pos || IsHufa(pos) || IsNpc(pos) || record.GetTeamData(pos).m_TempID > 0) return false;
    return bool(record.GetTeamData(pos) = recruit(general, -1));
}

std::optional<BattleData> InitTestFightData(SceneId scene, PointIndex point,
                                            const std::array<MatrixFighter, 6>& formation) {
    return localRecord({BattleKind::Campaign, scene, point}, pointOf(scene, point), formation);
}

std::optional<BattleData> InitTestPKData(SceneId scene, PointIndex point) {
    constexpr std::array generals{
        GeneralId(10004), GeneralId(10003), GeneralId(), GeneralId(), GeneralId(10005)};
    constexpr std::array guardians{GeneralId(7002), GeneralId(7001)};
    constexpr double toughness = 70; // subtracted from each hit, so that the battle is long enough to watch
    auto record =
        InittabBattleData({BattleKind::Contest, scene, point}, pointOf(scene, point), CreateBattleID());
    if (!record) return {};
    record->m_AllTimes = 1;
    for (int side : {ownSide, 1}) {
        for (FightPos pos : positionsOf(side)) {
            FighterData& one = record->GetTeamData(pos);
            one = recruit(generals[std::size_t(slotOf(pos) - 1)], localGenerals + pos.value);
            one.m_add_fangyu += toughness;
        }
        record->GetTeamData(guardianOf(side)) =
            recruit(guardians[std::size_t(side)], localGenerals + 1 + side);
    }
    return record;
}

} // namespace fight
