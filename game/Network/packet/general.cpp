// The messages about generals.
#include "game/Network/packet/general.h"

#include "game/Network/request.h"
#include "game/serverDB/general.h"

Request<Returns<ReplyId>> Packet_GetGeneralList{
    TYPE_C_MS, C_MS_GETGENERALLIST, MS_C_GETGENERALLIST_RETURN, {}, fills(server_generalDB), reads};

Request<Returns<>, Grid, int> Packet_GeneralUpLevel{
    TYPE_C_MS, C_MS_UPLVGENERAL, MS_C_UPLVGENERAL_RETURN, {{otherwise, toast("升级失败，请重试")}}};

Request<Returns<>, Grid, Pill> Packet_DanYao{
    TYPE_C_MS, C_MS_DANYAO,        MS_C_DANYAO_RETURN, {{NotOpenYet, notOpenYet}, {otherwise, faultyData}},
    {},        {.needsCode = true}};

Request<Returns<>, Grid> Packet_TianMing{
    TYPE_C_MS, C_MS_TIAMING, MS_C_TIAMING_RETURN, {{NotOpenYet, notOpenYet}}};

Request<Returns<>, Grid, GeneralId> Packet_MainStay_JiHuo{
    TYPE_C_MS, C_MS_MAINSTAY_JIHUO, MS_C_MAINSTAY_JIHUO_RETURN, {{otherwise, toast("激活失败，请重试")}}};

Request<Returns<>, Grid, GeneralId> Packet_MainStay_ChangeJob{
    TYPE_C_MS,
    C_MS_MAINSTAY_CHANGEJOP,
    MS_C_MAINSTAY_CHANGEJOP_RETURN,
    {{otherwise, toast("启用失败，请重试")}}};

Request<Returns<>, GeneralId, GeneralId> Packet_UpraidJob{
    TYPE_C_MS, C_MS_UPRAIDJOP, MS_C_UPRAIDJOP_RETURN, {{otherwise, toast("进阶失败，请重试")}}};

Request<Returns<>, GeneralId, int> Packet_ZhuanJing_LvUp{
    TYPE_C_MS, C_MS_ZHUANJING_LVUP, MS_C_ZHUANJING_LVUP_RETURN, {{otherwise, toast("物品不足!")}}};

/// Updates never remove a general.
static Push Packet_UpdataGeneralList(MS_C_UPDATEGENERALBAG_RETURN,
                                     updates(server_generalDB, [](const GeneralRecord&) { return true; }));
