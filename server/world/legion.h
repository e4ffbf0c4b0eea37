// The legion that a lord belongs to. The server keeps it with him; the other legions of this world are worked
// out from their number, always in the same way.
#pragma once

#include "game/serverDB/corps.h"
#include "game/serverDB/gains.h"
#include "game/serverDB/mercenary.h"
#include "game/serverDB/science.h"
#include "server/world/progress.h"

struct Legion {
    static constexpr auto name = "legion";
    CorpsInfoRecord info; ///< no id: the lord belongs to none
    std::vector<CorpsMemberRecord> members;
    std::vector<CorpsEventRecord> log;
    std::vector<CorpsApplicant> applicants;
    std::vector<ScienceRecord> sciences; ///< in the order of their types
    Science_Type researched{};           ///< the one in research, until this moment
    Count researchEnds = 0;

    std::vector<CorpsId> appliedTo; ///< while the lord has no legion
    Count appliedAt = 0;            ///< when he last applied
    Count leftAt = 0;               ///< when he left his last one

    static Legion& of(Player& player) { return player.kept<Legion>(); }
    explicit operator bool() const { return bool(info.id); }

    int level(Science_Type type) const { return entry(sciences, type).m_nLevel; }
    /// A value (from 1) of what a technology does at its level.
    Count effect(Science_Type type, int value, int which = 1) const;
    /// Raises a technology to a level, with all that depends on it.
    void raise(Science_Type type, int level);
    CorpsMemberRecord* find(PlayerId member);
    void note(const Player& player, CorpsEvent event, const std::string& who, Count parameter = 0);
};
template <>
inline constexpr auto wire<Legion> = std::tuple{
    &Legion::info,       &Legion::members,      &Legion::log,       &Legion::applicants, &Legion::sciences,
    &Legion::researched, &Legion::researchEnds, &Legion::appliedTo, &Legion::leftAt,     &Legion::appliedAt};

/// A legion of the others, from 1; one without an id when there is none.
CorpsInfoRecord otherLegion(int number);
inline constexpr int otherLegions = 24;
int numberOf(CorpsId id);

void foundLegion(Player& player, const std::string& name, ImageId icon);
/// The same with friends and some history.
void foundGreatLegion(Player& player, const std::string& name, ImageId icon);
void joinLegion(Player& player, int number);
/// Takes the lord out of his legion, whatever becomes of it.
void leaveLegion(Player& player);

/// The lord's position; that of a plain member when he has no legion.
CorpsOfficial positionOf(Player& player);
/// Counts what a member earns for his legion: its own coin, and his contribution.
void creditLegion(Player& player, CoinId coin, Count count);

/// Gives the lord another day's donations (row 16 of `vipfunction`) or another meal (row 17), which he has
/// paid for.
void renewWelfare(Player& player, int function);

/// The mercenary in a slot, from 1, whose `times` is the moment when his contract ends; nullptr for an empty
/// slot.
const MercenaryRecord* mercenary(Player& player, int slot);
/// Whether a mercenary whose contract has not ended stands in a slot, from 1.
bool hasMercenary(Player& player, int slot);
/// Puts the first candidate of the camp into the first slot for some days, without a price.
void grantMercenary(Player& player, int days);
/// Adds to the prestige of a spirit beast, from 1.
void honourBeast(Player& player, int beast, Count points);

/// Answers a request that only members of a legion may send: `handler(player, legion, arguments…)`.
template <class... Given, class... Arguments, class Handler>
void onMember(Answers& answers, const Request<Gives<Given...>, Arguments...>& request, Handler handler) {
    answers.on(request, [handler](Player& player, const std::decay_t<Arguments>&... asked) -> Reply {
        Legion& legion = Legion::of(player);
        return legion ? handler(player, legion, asked...) : refuse(1045);
    });
}
