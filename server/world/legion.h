// The lord's legion, which is saved with him. The other legions of this world are not saved: they are
// computed from their number, always with the same result.
#pragma once

#include <array>

#include "game/serverDB/corps.h"
#include "game/serverDB/gains.h"
#include "game/serverDB/mercenary.h"
#include "game/serverDB/science.h"
#include "server/world/others.h"
#include "server/world/progress.h"

/// A member. His `seven` is computed when the client requests it.
struct LegionMember : CorpsMemberRecord {
    /// Days since 1970, each with his contribution. Day n is at index n % 7.
    std::array<std::pair<Count, Count>, 7> donations{};

    void donate(Count contribution, Count time);
    /// His contribution of the last seven days.
    Count ofWeek(Count now) const;
};
template <>
inline constexpr auto wire<LegionMember> = wire<CorpsMemberRecord> + fields<&LegionMember::donations>;

struct Legion {
    static constexpr auto name = "legion";
    CorpsInfoRecord info; ///< no id if the lord has no legion
    std::vector<LegionMember> members;
    std::vector<CorpsEventRecord> log;
    std::vector<CorpsApplicant> applicants;
    std::vector<ScienceRecord> sciences; ///< in the order of their types
    Science_Type researched{};           ///< the technology that is being researched, if any
    Count researchEnds = 0;

    std::vector<CorpsId> appliedTo; ///< open applications of a lord without a legion, oldest first
    Count appliedAt = 0;            ///< when the lord last applied to a legion
    Count leftAt = 0;               ///< when the lord last left a legion
    Count nextVisit = 0;            ///< when the next member comes online; 0 means a week ago

    static Legion& of(Player& player);
    explicit operator bool() const { return bool(info.id); }

    int level(Science_Type type) const { return nthOrEmpty(sciences, type).m_nLevel; }
    /// Parameter number `value` of a technology's effect number `which`, at the technology's current level.
    /// Both numbers start at 1.
    Count effect(Science_Type type, int value, int which = 1) const;
    /// Sets a technology to a level and updates everything that depends on it.
    void raise(Science_Type type, int level);
    LegionMember* find(PlayerId member);
    void admit(const OtherLord& lord, Count time);
    /// Adds funds or contribution that a member has earned. Ignores other coins.
    void credit(LegionMember& member, CoinAmount coin, Count time);
    void note(Count time, CorpsEvent event, const std::string& who, Count parameter = 0);
};
template <>
inline constexpr auto wire<Legion> =
    fields<&Legion::info, &Legion::members, &Legion::log, &Legion::applicants, &Legion::sciences,
           &Legion::researched, &Legion::researchEnds, &Legion::appliedTo, &Legion::leftAt,
           &Legion::appliedAt, &Legion::nextVisit>;

/// One of the other legions, numbered from 1. If there is no such legion, the record has no id. The kingdom
/// is left out: legions serve the kingdom of the lord who asks.
CorpsInfoRecord otherLegion(int number);
inline constexpr int otherLegions = 24;
int numberOf(CorpsId id);

void foundLegion(Player& player, const std::string& name, ImageId icon);
/// Like foundLegion(), but the legion already has members and some history.
void foundGreatLegion(Player& player, const std::string& name, ImageId icon);
void joinLegion(Player& player, int number);
/// Takes the lord out of his legion.
void leaveLegion(Player& player);
/// Simulates what the other members have done since the last call, also while the lord was offline: they
/// donate, others apply or join, and the leader starts research unless he is the lord.
void liveOn(Player& player);
/// Raises the technology whose research has ended by this time.
void settleResearch(Player& player, Count time);
/// Starts the cheapest research that is possible, if the legion can pay for it.
void startResearch(Player& player, Count time);
/// The name of another lord's legion, or "".
std::string legionOf(Player& player, const OtherLord& lord);

/// The lord's position, or `Member` if he has no legion.
CorpsOfficial positionOf(Player& player);
/// Credits the legion with funds or contribution that the lord has earned. Ignores other coins.
void creditLegion(Player& player, CoinId coin, Count count);

/// Whether the lord has used any of his donations (row 16 of `vipfunction`) or his meal (row 17).
bool usedWelfare(Player& player, int function);
/// Lets the lord donate or eat again today. The caller takes the payment.
void allowWelfareAgain(Player& player, int function);

/// The mercenary in a slot, from 1, or nullptr if it is empty. His `times` is the moment when his contract
/// ends.
const MercenaryRecord* mercenary(Player& player, int slot);
/// A mercenary's generals, which are computed from his id.
OtherLord teamOf(const MercenaryRecord& one);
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
        return legion.find(player.id) ? handler(player, legion, asked...) : refuse(NotAMember);
    });
}
