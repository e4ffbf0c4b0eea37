// The messages of the prison.
#include "game/Network/packet/prison.h"

#include "game/Network/request.h"
#include "game/serverDB/gains.h"

Request<Returns<>> Packet_GetPrisonGridInfo{
    TYPE_C_MS,
    C_MS_JALL_GRID_INFO,
    MS_C_JALL_GRID_INFO,
    {{otherwise, toast("获取牢房格子信息出错,请重新尝试")}},
    fills(server_GetPrisonGridInfo),
    reads};

Request<Returns<>, int> Packet_OpenPrisonGrid{
    TYPE_C_MS,
    C_MS_ACTIVATE_JALL_GRID,
    MS_C_ACTIVATE_JALL_GRID,
    {{CellTooExpensive, tip(1210)},
     {CellNotBuilt, tip(1225)},
     {otherwise, toast("开启牢房格子失败,请重新尝试")}}};

Request<Returns<>, int> Packet_PrisonTaskPay{
    TYPE_C_MS,
    C_MS_JALL_DELIVERABLES,
    MS_C_JALL_DELIVERABLES,
    {{AlreadyDelivered, toast("该军团任务已经完成过")}, {otherwise, toast("交付牢房任务出错,请重新尝试")}}};

Request<Returns<>> Packet_GetPrisonBoxRewardInfo{
    TYPE_C_MS,
    C_MS_JALL_BOX_INFO,
    MS_C_JALL_BOX_INFO,
    {{otherwise, toast("获取牢房信息出错,请重新尝试")}},
    fills(server_GetPrisonBoxInfo),
    reads};

Request<Returns<>> Packet_GetPrisonBoxReward{
    TYPE_C_MS,
    C_MS_JALL_GET_BOX,
    MS_C_JALL_GET_BOX,
    {{otherwise, toast("获取牢房奖励箱子出错,请重新尝试")}},
    [](Body& body) {
        body.skip();
        Gains gains{{}, body.next<std::vector<ItemAmount>>()};
        if (!body.malformed && !gains.items.empty()) goodsReceived.publish(gains);
    }};

Request<Returns<>> Packet_GetPrisonItemInfo{
    TYPE_C_MS,
    C_MS_JALL_ITEM_INFO,
    MS_C_JALL_ITEM_INFO,
    {{otherwise, toast("获取道具信息出错,请重新尝试")}},
    fills(server_GetPrisonItemInfo),
    reads};

Request<Returns<>, ItemId, Count> Packet_UsePrisonItem{
    TYPE_C_MS,
    C_MS_JALL_USE_ITEM,
    MS_C_JALL_USE_ITEM,
    {{TooFewItems, tip(1023)}, {otherwise, toast("使用道具出错,请重新尝试")}},
    fills(server_UsePrisonItem)};

Request<Returns<>> Packet_CatchList{
    TYPE_C_MS,
    C_MS_CATCH_LIST,
    MS_C_CATCH_LIST,
    {{otherwise, toast(" 获取牢房抓捕列表失败")}},
    fills(server_CatchListDB),
    reads};
