// The messages about missions.
#include "game/Network/packet/mission.h"

#include "game/Network/request.h"

namespace {

/// The legion missions are requested with the same id as other mission lists, but their reply has an id of
/// its own.
struct GetCorpsMissions : Request<Returns<>> {
    using Request::Request;
    NetPacket packet(const ArgumentTuple&) override { return {type, id, {codec::write(Mission_Corps)}}; }

    /// Sends a request for the legion missions that was made with `GetMissions`, and takes over its callback,
    /// because the reply arrives here.
    void takeOver(NetPacket packet, bool quietly, std::optional<Pending> pending) {
        if (pending && (*std::static_pointer_cast<Callback>(pending->callback) || !awaited()))
            setPending(0, std::move(*pending));
        dispatch(std::move(packet), quietly, 0);
    }
};
GetCorpsMissions getCorpsMissions{
    TYPE_C_MS,
    C_MS_GET_DALIY_TASK_INFO,
    MS_C_SEND_CORPS_TASK_DATA,
    {{otherwise, toast("获取军团任务数据失败")}},
    fills(server_NormalMissionCorpsDB),
    reads};

struct GetMissions : Request<Returns<>, MissionKind> {
    using Request::Request;
    int slotOf(const ArgumentTuple& arguments) const override { return std::get<0>(arguments); }

    void dispatch(NetPacket packet, bool quietly, int slot) override {
        if (slot != Mission_Corps) return Request::dispatch(std::move(packet), quietly, slot);
        auto pending = waiting.extract(Mission_Corps);
        getCorpsMissions.takeOver(
            std::move(packet), quietly, pending ? std::optional(std::move(pending.mapped())) : std::nullopt);
    }
    Then succeeded(Body& body) override {
        auto kind = body.next<MissionKind>();
        slot = kind;
        if (!body.asked && !repeated()) return Then::Keep;
        if (kind == Mission_MainLine) fills(server_NormalMissionMainLineDB)(body);
        if (kind == Mission_Daily) fills(server_NormalMissionDB)(body);
        return give();
    }
    /// If the server refuses to send the legion missions, the refusal arrives here, not at
    /// `GetCorpsMissions`.
    Then refused(Body& body, int code) override {
        if (!awaited())
            for (auto& tell : getCorpsMissions.dropPending()) tell();
        return Request::refused(body, code);
    }
};

struct GetWorldMissions : Request<Returns<>, E_WORLD_MISSION_TASK_TYPE> {
    using Request::Request;
    static int slotOf(E_WORLD_MISSION_TASK_TYPE type) {
        return isLevelUp(type) ? 1 : type == E_WORLD_TASK_TRIAL ? 2 : 0;
    }
    int slotOf(const ArgumentTuple& arguments) const override { return slotOf(std::get<0>(arguments)); }

    Then succeeded(Body& body) override {
        auto type = body.next<E_WORLD_MISSION_TASK_TYPE>();
        if (type == E_WORLD_TASK_THREE_KINGDOMS) {
            fills(server_NormalMissionCWarDB)(body);
        } else if (type == E_WORLD_TASK_TRIAL) {
            fills(server_NormalMissionCWarShiLianDB)(body);
        } else if (isLevelUp(type)) {
            auto fresh = body.rest<LevelUpMissions>();
            fresh.Type = type;
            if (!body.malformed) server_NormalMissionCWarLevelUpDB.fill(std::move(fresh), {body.asked});
        } else {
            return Then::Keep;
        }
        slot = slotOf(type);
        return give();
    }
};

struct RefreshCorpsMissions : Request<Returns<bool>> {
    using Request::Request;
    Then succeeded(Body&) override { return give(true); }
    Then refused(Body& body, int code) override {
        return code == NothingToReplace ? Request::refused(body, code) : give(false);
    }
};

struct ClaimBox : Request<Returns<>, int> {
    /// The client's own refusal code, for a reply that reports a success although no reward was given.
    static constexpr int nothingGiven = -1;
    using Request::Request;
    Then succeeded(Body& body) override {
        if (body.next<int>() == 1) return give();
        show(nothingGiven);
        return Then::Keep;
    }
};

GetMissions getMissions{
    TYPE_C_MS, C_MS_GET_DALIY_TASK_INFO, MS_C_GET_DALIY_TASK_INFO, {{otherwise, toast("任务数据错误")}}, {},
    reads};
GetWorldMissions getWorldMissions{
    TYPE_C_MS,
    C_MS_GET_WAR_TASK_INFO,
    MS_C_GET_WAR_TASK_INFO,
    {{otherwise, toast("请求国战任务数据失败")}},
    {},
    reads};
RefreshCorpsMissions refreshCorpsMissions{
    TYPE_C_MS,
    C_MS_CORPS_TASK_REFRESH,
    MS_C_CORPS_TASK_REFRESH,
    {{NothingToReplace, toast("目前没有可更换的任务")}}};
ClaimBox claimBox{TYPE_C_MS,
                  C_MS_GET_DALIY_TASK_TREASURE_REWARD,
                  MS_C_GET_DALIY_TASK_TREASURE_REWARD,
                  {{ClaimBox::nothingGiven, toast("领取失败")}, {otherwise, toast("领取宝箱奖励失败")}}};

Push Packet_GetNotifyDailyBox(
    MS_C_DALIY_TREASURE_STATE_CHANGE,
    [](Body& body) {
        auto box = body.next<std::int64_t>();
        auto state = body.next<MissionState>();
        auto score = body.next<Count>();
        if (body.malformed || score == -1) return;
        dailyScoreChanged.publish(score, box >= 0 && box < 4 ? int(box) + 1 : 0, state);
    },
    toast("服务器错误Update DailyBox"));

Push Packet_GetNotifyMissionChange(
    MS_C_NOTIFY_TASK_UPDATE,
    [](Body& body) {
        int mode = body.next<int>();
        if (mode == 2) { // a mission has ended: only its id is used
            body.skip();
            auto id = body.next<decltype(MissionRecord::TaskID)>();
            if (!body.malformed) missionOver.publish(id);
            return;
        }
        auto kind = body.next<MissionKind>();
        if (body.malformed || kind < Mission_MainLine || kind > Mission_ShiLian) return;
        if (mode == 1) missionListChanged.publish(kind);
        if (mode != 0) return;
        MissionTaskRecord mission{body.rest<MissionRecord>()};
        body.skip(5);
        mission.Index = int(body.next<engine::Json>().integer().value_or(0));
        if (!body.malformed && mission.TaskID) missionChanged.publish(kind, mission);
    },
    toast("通知任务状态失败"));

Push Packet_GetNotifyMissionChangeByCWar(
    MS_C_SEND_WAR_COUNTRY_TASK_DATA,
    [](Body& body) {
        auto type = body.next<E_WORLD_MISSION_TASK_TYPE>();
        CWarChanges changes;
        if (type == E_WORLD_TASK_THREE_KINGDOMS) changes.SurPlusTime = body.next<Count>();
        changes.CWarArray = body.next<MissionTasks>();
        if (body.malformed) return;
        if (type == E_WORLD_TASK_THREE_KINGDOMS)
            server_NormalMissionCWarDBByArray.fill(std::move(changes));
        else if (type == E_WORLD_TASK_TRIAL)
            server_NormalMissionCWarShiLianDBByArray.fill(std::move(changes));
        else if (isLevelUp(type))
            server_NormalMissionCWarLevelUpDBByArray.fill(std::move(changes));
    },
    toast("通知 CWar Array 任务状态失败"));

Push Packet_GetReceiveCountryWarMissionState(
    MS_C_NOTIFY_TASK_RELEASE,
    [](Body& body) {
        Body ahead = body;
        ahead.skip();
        if (ahead.next<E_WORLD_MISSION_TASK_TYPE>() != E_WORLD_TASK_THREE_KINGDOMS)
            body.endAfter(2); // the remaining values are times, which only three-kingdoms missions have
        auto release = body.rest<WorldRelease>();
        auto type = release.Type;
        auto kept = isLevelUp(type)                       ? &WorldReleases::LevelUpTask
                    : type == E_WORLD_TASK_TRIAL          ? &WorldReleases::ShiLianTask
                    : type == E_WORLD_TASK_THREE_KINGDOMS ? &WorldReleases::SanGuoTask
                                                          : nullptr;
        if (body.malformed || !kept) return;
        if (type == E_WORLD_TASK_TRIAL)
            // The server sends no time for trials, but with a time of 0 their countdown would not be shown.
            release.Time = 1;
        server_MissionCountryWarStateDB.update([&](WorldReleases& all) { all.*kept = release; });
        worldMissionsReleased.publish(type);
    },
    toast("通知国战任务状态失败"));

Push Packet_GetReceiveMissionPromptData(
    MS_C_NOTIFY_TASK_RED_POINT,
    [](Body& body) {
        auto kind = body.next<std::size_t>();
        int flag = body.next<int>();
        if (body.malformed || kind >= server_MissionPromptDB->flags.size()) return;
        server_MissionPromptDB.update([&](MissionPrompts& prompts) { prompts.flags[kind] = flag; });
    },
    toast("通知红点状态失败"));

} // namespace

Request<Returns<>, MissionKind>& Packet_GetNormalMissionData = getMissions;
Request<Returns<>>& Packet_GetReceiveMissionCorpsData = getCorpsMissions;
Request<Returns<>, E_WORLD_MISSION_TASK_TYPE>& Packet_GetReceiveMissionCWarData = getWorldMissions;
Request<Returns<bool>>& Packet_GetReceiveMissionCorpsRefresh = refreshCorpsMissions;
Request<Returns<int>, MissionKind, std::int64_t> Packet_GetReceiveMissionNormalData{
    TYPE_C_MS,
    C_MS_GET_DALIY_TASK_REWARD_INFO,
    MS_C_GET_DALIY_TASK_REWARD_INFO,
    {{otherwise, toast("领取任务奖励失败")}}};
Request<Returns<>, int>& Packet_GetReceiveMissionBoxData = claimBox;
