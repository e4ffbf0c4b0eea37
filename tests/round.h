// The screens that a player opens daily in the city and in the legion's town, with the taps that open and
// close each. The veteran's test visits them once, the benchmarks many times.
#pragma once

#include <string_view>
#include <vector>

struct Stop {
    std::string_view name;
    std::vector<std::string_view> in, out;
    std::string_view says; ///< a text that the screen shows once its data has arrived
};

/// The screens that are opened from the city.
inline const std::vector<Stop> cityRound{
    {"tavern", {"14008"}, {"Button_Back"}, "免费次数"},
    {"shop", {"14009"}, {"Button_Return"}, "肉包子"},
    {"signin", {"14010"}, {"Button_return"}, "每日签到"},
    {"mail", {"14011"}, {"mailChild_Back"}, "见面之礼"},
    {"contest", {"14012"}, {"btn_back"}, "排名："},
    {"legion", {"14013"}, {"14569"}, "桃园义军"},
    {"plunder", {"14014"}, {"btn_back"}, "收集进度"},
    {"ranking", {"14015"}, {"Button_Close"}, "三国第一高手"},
    {"campaign", {"14016"}, {"Button_Close"}, "【第5章】"},
    {"tower", {"14017"}, {"Button_Return"}, "通关条件"},
    {"vip", {"Button_Email"}, {"Button_return"}, "购买礼包"},
    {"profile", {"Image_heroHead"}, {"btn_close"}, "主公信息"},
    {"chat", {"Image_ChatBtn"}, {"Image_Return"}, "私聊"},
    {"missions", {"Button_Day"}, {"Button_Return"}, "今日积分"},
    {"bag", {"Button_Item"}, {"btn_back_bi"}, "消耗品"},
    {"formation", {"Button_Fomation"}, {"Button_retrun"}, "一键装备"},
    {"generals", {"Button_Wujiang"}, {"btn_wujianglist_back"}, "诸葛亮"},
    {"general",
     {"Button_Wujiang", "box_wujianglist_hufa", "img_item0_wj"},
     {"btn_back", "btn_wujianglist_back"},
     "列  传"},
    {"equipment-list",
     {"Button_Fomation", "Image_Equip_01"},
     {"btn_wujianglist_back", "Button_retrun"},
     "降龙盔"},
};

/// The screens that are opened from the legion's town.
inline const std::vector<Stop> townRound{
    {"legion-panel", {"Image_CorpsIcon"}, {"Button_return"}, "军团公告"},
    {"tree", {"14017"}, {"Button_return"}, "成熟奖励"},
    {"prison", {"14018"}, {"Button_return"}, "囚犯总数"},
    {"country-level", {"14019"}, {"Button_Return"}, "蜀国LV.3"},
    {"charity", {"14020"}, {"Button_return"}, "增加军团贡献"},
    {"mercenaries", {"14021"}, {"Button_return"}, "佣兵营地Lv2"},
    {"technology", {"14022"}, {"Button_return"}, "大本营Lv5"},
    {"spirits", {"14023"}, {"Button_return"}, "青龙之魂"},
    {"legion-missions", {"14024"}, {"Button_Return"}, "前往"},
    {"legion-shop", {"14025"}, {"Button_Return"}, "分身符"},
    {"mess-hall", {"14027"}, {"Button_return"}, "家常小灶"},
};
