// The `message` table does not say which button agrees, and in some rows the first button refuses. So the
// buttons are told apart by their captions.
#include "game/Rules/say.h"

#include "game/Base/services.h"
#include "game/serverDB/DataTable.h"

static std::vector<std::string> texts(const TipArguments& arguments) {
    std::vector<std::string> all;
    for (const auto& one : arguments) all.push_back(one.text);
    return all;
}

void createTimeLayer(std::string_view text) { Services::current().prompts.toast(std::string(text)); }

void ShowCommonTips(TipId tip, const TipArguments& arguments) {
    Services::current().prompts.tip(tip, texts(arguments));
}

void ShowCommonTips(Life& life, TipId tip, const TipArguments& arguments,
                    std::function<void(bool)> answered) {
    Services::current().prompts.question(life, tip, texts(arguments), std::move(answered));
}

void confirm(Life& life, TipId tip, const TipArguments& arguments, std::function<void()> agreed) {
    bool firstAgrees = !declines(table("message").getDataById(tip).text("Button_1"));
    ShowCommonTips(life, tip, arguments, [firstAgrees, agreed = std::move(agreed)](bool first) {
        if (first == firstAgrees && agreed) agreed();
    });
}

bool declines(std::string_view caption) { return caption == "取消" || caption == "再想想"; }
