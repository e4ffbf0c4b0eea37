// The messages about campaign and tower.
#include "game/Network/packet/dungeon.h"

#include "game/Network/request.h"
#include "game/serverDB/vip.h"

namespace {

struct GetFuBenInfo : Request<Returns<ReplyId, DungeonsType>, DungeonsType> {
    using Request::Request;
    int slotOf(const ArgumentTuple& arguments) const override { return int(std::get<0>(arguments)); }

    Then succeeded(Body& body) override {
        auto type = body.next<DungeonsType>();
        Count fought = type == DungeonsType::Elite ? body.next<Count>() : 0;
        FubenScenes scenes;
        TowerRecord tower;
        if (type == DungeonsType::Normal || type == DungeonsType::Elite) {
            scenes = body.next<FubenScenes>();
        } else if (type == DungeonsType::Activity) {
            auto copies = body.next<std::vector<ActivityScene>>();
            scenes.assign(copies.begin(), copies.end());
        } else if (type == DungeonsType::ClimbingTower) {
            tower = body.rest<TowerRecord>();
        } else {
            return Then::Keep;
        }
        if (body.malformed) return Then::Drop;
        server_fubenDB.update(
            [&](Fuben& fuben) {
                if (type == DungeonsType::ClimbingTower)
                    fuben.tower = std::move(tower);
                else
                    fuben.campaign[type] = std::move(scenes);
                if (type == DungeonsType::Elite) fuben.EliteFightedTimes = fought;
            },
            {body.asked});
        slot = int(type);
        return give({replyId}, type);
    }
};

struct BattleMopUp : Request<Returns<int>, SceneId, PointIndex, Count> {
    using Request::Request;

    Then succeeded(Body& body) override {
        int result = body.next<int>();
        if (result != 1) return give(result);
        body.skip();
        auto battles = body.next<std::vector<SweptBattle>>();
        if (!body.malformed) {
            std::vector<Gains> gains;
            for (const SweptBattle& battle : battles) gains.push_back(battle.total());
            server_MopupDB.fill(std::move(gains), {body.asked});
        }
        return give(result);
    }
};

GetFuBenInfo getFuBenInfo{TYPE_C_MS, C_MS_FUBENBTNINFO, MS_C_FUBENBTNINFO_RETURN, {}, {}, reads};
RequestOfRecord<BattleBegin, SceneId, PointIndex> battleBegin{
    TYPE_C_MS, C_MS_BATTLEBEGIN, MS_C_BATTLEBEGIN_RETURN};
BattleMopUp battleMopUp{TYPE_C_MS, C_MS_BATTLEMOPUP, C_MS_BATTLEMOPUP_RETURN};

/// The attempts at a point of the normal campaign have changed, because more were bought.
Push Packet_NormalFubenTimes(
    MS_C_UPDATE_FUBEN_BUY_COUNT,
    [](Body& body) {
        auto scene = body.next<SceneId>();
        auto point = body.next<PointIndex>();
        auto fresh = body.rest<FubenPoint>();
        if (!body.malformed)
            server_fubenDB.update([&](Fuben& fuben) { fuben.UpdateNormalPointData(scene, point, fresh); });
    },
    toast("获取关卡失败"));

} // namespace

Request<Returns<ReplyId, DungeonsType>, DungeonsType>& Packet_GetFuBenInfo = getFuBenInfo;
Request<Returns<BattleBegin>, SceneId, PointIndex>& Packet_BattleBegin = battleBegin;
Request<Returns<int>, SceneId, PointIndex, Count>& Packet_BattleMopUp = battleMopUp;

Request<Returns<>, SceneId, PointIndex, int> Packet_BattleEnd{
    TYPE_C_MS, C_MS_BATTLEEND, MS_C_BATTLEEND_RETURN};

Request<Returns<>, ClimbingTowerCmd> Packet_ClimbingTowerSet{
    TYPE_C_MS, C_MS_CLIMBINGTOWERSET, MS_C_CLIMBINGTOWERSET_RETURN};

Request<Returns<>, int, std::optional<SceneId>, std::optional<PointIndex>> Packet_BuyVIPNum{
    TYPE_C_MS,
    C_MS_BUY_COUNT,
    MS_C_BUY_COUNT,
    {{HasAttemptsLeft, tip(1075)},
     {NoneLeft, toast("购买次数已满,无法继续购买")},
     {CannotPay, tip(1023)},
     {TooLittleGold, tip(1611)},
     {VipTooLow, tip(1010)},
     {otherwise, noConnection}},
    fills(server_BuyVIP)};
