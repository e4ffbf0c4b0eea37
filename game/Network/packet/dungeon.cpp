// The messages about campaign and tower.
#include "game/Network/packet/dungeon.h"

#include "game/Network/packet/all.h"
#include "game/Network/request.h"

namespace {

struct GetFuBenInfo : Request<Gives<ReplyId, DungeonsType>, DungeonsType> {
    using Request::Request;
    int slotOf(const Asked& asked) const override { return int(std::get<0>(asked)); }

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
        if (body.spoiled) return Then::Drop;
        server_fubenDB.update([&](Fuben& fuben) {
            if (type == DungeonsType::ClimbingTower)
                fuben.tower = std::move(tower);
            else
                fuben.campaign[type] = std::move(scenes);
            if (type == DungeonsType::Elite) fuben.EliteFightedTimes = fought;
        }, {body.asked});
        slot = int(type);
        return give({replyId}, type);
    }
};

GetFuBenInfo getFuBenInfo{TYPE_C_MS, C_MS_FUBENBTNINFO, MS_C_FUBENBTNINFO_RETURN};

} // namespace

Request<Gives<ReplyId, DungeonsType>, DungeonsType>& Packet_GetFuBenInfo = getFuBenInfo;

MessageList dungeonMessages() { return {&Packet_GetFuBenInfo}; }
