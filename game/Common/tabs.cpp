// A tap toggles a check box before onChange is called, so mark() sets all check boxes again after every tap.
#include "game/Common/tabs.h"

#include "game/Audio/AudioUtil.h"
#include "game/Common/colors.h"
#include "game/Common/widgets.h"

using namespace engine;

Tabs::Tabs(std::vector<Node*> given, std::function<void(int)> chosen)
    : widgets(std::move(given)), callback(std::move(chosen)) {
    for (int tab = 0; tab < int(widgets.size()); ++tab) {
        if (auto* box = dynamic_cast<CheckBox*>(widgets[tab])) {
            box->shrinks = true;
            box->onChange = [this, tab](bool) {
                AudioUtil::PlayBtnClick();
                mark();
                choose(tab);
            };
        } else {
            onTap(*widgets[tab], [this, tab] { choose(tab); });
        }
    }
    mark();
}

void Tabs::choose(int tab) {
    if ((tab == current && !again) || (mayOpen && !mayOpen(tab))) return;
    current = tab;
    mark();
    callBack(callback, tab);
}

void Tabs::mark() {
    constexpr Colour faded{206, 172, 128};
    for (int tab = 0; tab < int(widgets.size()); ++tab) {
        if (auto* box = dynamic_cast<CheckBox*>(widgets[tab])) {
            box->setSelected(tab == current);
            if (auto* caption = box->child<Label>(1)) caption->setColour(tab == current ? kit::light : faded);
        }
        for (auto& child : widgets[tab]->children())
            if (child->name == "chosen") child->visible = tab == current;
    }
}
