// The lord's legion, which is saved with him. The other legions of this world are not saved: they are
// computed from their number, always with the same result.
#pragma once

#include "game/serverDB/corps.h"
#include "game/serverDB/gains.h"
#include "game/serverDB/mercenary.h"
#include "game/serverDB/science.h"
#include "server/world/progress.h"

struct Legion {
    static constexpr auto name = "legion";
    CorpsInfoRecord info; ///< no id if the lord has no legion
    std::vector<CorpsMemberRecord> members;
    std::vector<CorpsEventRecord> log;
    std::vector<CorpsApplicant> applicants;
    std::vector<ScienceRecord> sciences; ///< in the order of their types
    Science_Type researched{};           ///< the technology that is being researched, if any
    Count researchEnds = 0;

    std::vector<CorpsId> appliedTo; ///< open applications of a lord without a legion, oldest first
    Count appliedAt = 0;            ///< when the lord last applied to a legion
    Count leftAt = 0;               ///< when the lord last left a legion

    static Legion& of(Player& player) { return player.stored<Legion>(); }
    explicit operator bool() const { return bool(info.id); }

    int level(Science_Type type) const { return nthOrEmpty(sciences, type).m_nLevel; }
    /// Parameter number `value` of a technology's effect number `which`, at the technology's current level.
    /// Both numbers start at 1.
    Count effect(Science_Type type, int value, int which = 1) const;
    /// Sets a technology to a level and updates everything that depends on it.
    void raise(Science_Type type, int level);
    CorpsMemberRecord* find(PlayerId member);
    void note(const Player& player, CorpsEvent event, const std::string& who, Count parameter = 0);
};
template <>
inline constexpr auto wire<Legion> = std::tuple{
    &Legion::info,       &Legion::members,      &Legion::log,       &Legion::applicants, &Legion::sciences,
    &Legion::researched, &Legion::researchEnds, &Legion::appliedTo, &Legion::leftAt,     &Legion::appliedAt};

/// One of the other legions, numbered from 1. If there is no such legion, the record has no id.
CorpsInfoRecord otherLegion(int number);
inline constexpr int otherLegions = 24;
int numberOf(CorpsId id);

void foundLegion(Player& player, const std::string& name, ImageId icon);
/// Like foundLegion(), but the legion already has members and some history.
void foundGreatLegion(Player& player, const std::string& name, ImageId icon);
void joinLegion(Player& player, int number);
/// Takes the lord out of his legion.
void leaveLegion(Player& player);

/// The lord's position, or `Member` if he has no legion.
CorpsOfficial positionOf(Player& player);
/// Credits the legion with funds or contribution that the lord has earned. Ignores other coins.
void creditLegion(Player& player, CoinId coin, Count count);

/// Lets the lord donate (row 16 of `vipfunction`) or eat (row 17) again today. The caller takes the payment.
void allowWelfareAgain(Player& player, int function);

/// The mercenary in a slot, from 1, or nullptr if it is empty. His `times` is the moment when his contract
/// ends.
const MercenaryRecord* mercenary(Player& player, int slot);
/// Whether a slot, from 1, holds a mercenary whose contract still runs.
bool hasMercenary(Player& player, int slot);
/// Hires the camp's first candidate into the first slot for some days, free of charge.
void grantMercenary(Player& player, int days);
/// Adds to the prestige of a spirit beast, numbered from 1.
void addBeastPrestige(Player& player, int beast, Count points);

/// Registers the handler for a request that only members of a legion may send. It is called as
/// `handler(player, legion, arguments…)`.
template <class... Given, class... Arguments, class Handler>
void onMember(Answers& answers, const Request<Returns<Given...>, Arguments...>& request, Handler handler) {
    answers.on(request, [handler](Player& player, const std::decay_t<Arguments>&... asked) -> Reply {
        Legion& legion = Legion::of(player);
        return legion ? handler(player, legion, asked...) : refuse(1045);
    });
}
