// The page of the lord's jobs: a list on the left; on the right the specialities of the selected job, and
// below them the cost to activate or advance it. The page opens on the job in use.
#include <fmt/format.h>

#include <algorithm>

#include "engine/stage.h"
#include "game/Common/amounts.h"
#include "game/Common/cells.h"
#include "game/Common/colors.h"
#include "game/Common/finger.h"
#include "game/Common/popup.h"
#include "game/Common/sources.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Main/Wujiang/GeneralJobLogic.h"
#include "game/Main/Wujiang/pages.h"
#include "game/Main/Wujiang/popups.h"
#include "game/Network/packet/general.h"
#include "game/Rules/things.h"

using namespace engine;

namespace generals {

namespace {

constexpr Colour dormantName{239, 193, 55}, activatedName{127, 244, 80};
constexpr float unchosenScale = .85f;

class JobExplainLayer : public Popup {
public:
    JobExplainLayer(Life& opener, GeneralId job)
        : Popup(opener, "JobExplainLayer", "Image_Bg", "Button_Close") {
        showSkills(*this, job);
        onTap("Button_OK", [this] { remove(); });
    }
};

class GeneralJobLayer : public GeneralPage {
public:
    explicit GeneralJobLayer(GeneralCard& card);
    void show() override;
    void enter() override;

private:
    void select(GeneralId job);
    void drawJob(View cell, GeneralId job);
    void drawSpeciality(View row, ZhuanJing job, int number);
    void showNextStep(const ZhuanJing& job);

    bool canTakeNextStep() const;
    void activate();
    void enable();
    void advance();
    void specialise(int number);

    CellList jobs{widget<ListView>("ListView_Job"), "HeroJobItem"};
    GeneralId selected;
};

GeneralJobLayer::GeneralJobLayer(GeneralCard& card) : GeneralPage("HeroJobLayer", card) {
    onTap("Button_JobExplain", [this] { showPopup<JobExplainLayer>(life, layerDialog_Tag, selected); });
    onTap("Button_StartUp", [this] { enable(); });
    onTap("Button_Activite", [this] { activate(); });
    onTap("Button_Upgrade", [this] { advance(); });
    for (int number = 1; number <= SPECIAL_COUNT; ++number) {
        View row = subview(fmt::format("Image_Item_{}", number));
        row.onTap("Button_LvUp", [this, number] { specialise(number); });
        RegisteGuide(row.widget("Image_Xh"), coins::starSouls);
    }
}

// Drawing.

void GeneralJobLayer::enter() { select(jobInUse() ? jobInUse() : general().ItemID); }

void GeneralJobLayer::select(GeneralId job) {
    selected = job;
    show();
}

void GeneralJobLayer::show() {
    auto all = GetTabGeneralId();
    auto listed = [&](GeneralId job) { return std::ranges::count(all, job) > 0; };
    // If the connection broke, the selected job may have advanced without a reply. The list then has the next
    // job instead.
    if (GeneralId next = GetNextGeneralID(selected); !listed(selected) && listed(next)) selected = next;
    jobs.fill(all, [this](View cell, GeneralId job) { drawJob(cell, job); });
    setText("Label_Title", GetJobName(selected));
    setText("Label_Desc", GetJobDesc(selected));
    ZhuanJing job = jobOf(selected);
    for (int number = 1; number <= SPECIAL_COUNT; ++number)
        drawSpeciality(subview(fmt::format("Image_Item_{}", number)), job, number);
    showNextStep(job);
}

void GeneralJobLayer::drawJob(View cell, GeneralId job) {
    if (jobRow(job)) cell.setPicture("Image_JobIcon", GetJobIcon(job, job == jobInUse()));
    cell.setText("Label_JobName", GetJobName(job));
    cell.setShown("Image_Cue", job == selected);
    if (job != selected) cell.widget("Image_Job").scale = {unchosenScale, unchosenScale};
    setSubject(cell.node(), job);
    cell.onTap([this, job] { select(job); });
}

void GeneralJobLayer::drawSpeciality(View row, ZhuanJing job, int number) {
    ZhuanJing::Attribute speciality = specialityOf(job, number);
    Step next = CheckSpecLvUp(job, number);
    if (jobRow(selected)) row.setPicture("Image_Icon", GetSpecialIcon(selected, number));
    row.setText("Label_SpecName", GetSpecialName(speciality));
    row.setText("Label_AttrName", GetSpecialName(speciality));
    row.setText("lbLevel", levelText(speciality.ZhuanJingAttributeLV));
    row.setText("lbAttrNum", fmt::format("+{}", GetSpecialValue(speciality)));
    row.setShown("lbState", next.obstacle == Obstacle::Order);
    row.setShown("Image_End", next.obstacle == Obstacle::Top);
    row.setShown("Panel_LvUp", next.obstacle == Obstacle::None);
    if (next.obstacle != Obstacle::None) return;
    ConsumeItemData souls = GetNeedXingHunNum(next);
    row.setNumber("lbXingHunNum", souls.ItemNeedNum);
    row.setColour("lbXingHunNum", souls.Enough() ? kit::pine : kit::wine);
}

void GeneralJobLayer::showNextStep(const ZhuanJing& job) {
    Step next = CheckUpgradeState(job, GetMainGeneralLv());
    bool activated = GetJobState(job) != JobState::NotActivite, top = next.obstacle == Obstacle::Top;
    setText("Label_Section", activated ? "进阶" : "激活");
    setText("Label_Name", GetJobName(selected));
    setColour("Label_Name", activated ? activatedName : dormantName);
    setText("Label_NeedLv", top ? "已达顶级" : fmt::format("等级{}可激活", levelForNextStep(job)));
    setShown("Button_StartUp", GetJobState(job) != JobState::StartUp);
    setShown("Button_Activite", !activated);
    setShown("Button_Upgrade", activated && !top);
    setShown("Image_Arrow", activated && !top);
    setShown("Label_Max", top);
    showCosts(widget("Panel_Consume"), next.costs());
}

// Player actions.

bool GeneralJobLayer::canTakeNextStep() const {
    Step next = CheckUpgradeState(jobOf(selected), GetMainGeneralLv());
    Obstacle obstacle = next.forLord();
    if (obstacle == Obstacle::Level) createTimeLayer("主将等级过低!");
    if (obstacle == Obstacle::Cost) createTimeLayer(fmt::format("{{{}}}不足!", next.lacking()));
    return obstacle == Obstacle::None;
}

void GeneralJobLayer::activate() {
    if (!canTakeNextStep()) return;
    Packet_MainStay_JiHuo.ask(life, {grid(), selected}, [this, job = selected] {
        CreateHeroArmaLayer(life, job, Ceremony::Activation);
    });
}

void GeneralJobLayer::enable() {
    if (GetJobState(jobOf(selected)) == JobState::NotActivite)
        return createTimeLayer("主公,您需要先激活这个职业才能启用哦");
    Packet_MainStay_ChangeJob.ask(life, {grid(), selected}, [this, job = selected] {
        CreateHeroArmaLayer(life, job, Ceremony::Enabling);
    });
}

void GeneralJobLayer::advance() {
    if (!canTakeNextStep()) return;
    Packet_UpraidJob.ask(life, {selected, GetNextGeneralID(selected)}, [this, job = selected] {
        select(GetNextGeneralID(job));
        CreateHeroArmaLayer(life, job, Ceremony::Advance);
    });
}

void GeneralJobLayer::specialise(int number) {
    switch (CheckSpecLvUp(jobOf(selected), number).forLord()) {
        case Obstacle::Top: return createTimeLayer("专精已达当前上限~");
        case Obstacle::Cost: return createTimeLayer("星魂不足！");
        default:
            Packet_ZhuanJing_LvUp.ask(life, {selected, number}, [this, number] {
                createTimeLayer("升级成功!");
                // Quick taps beyond the last possible level must not show a refusal.
                if (CheckSpecLvUp(jobOf(selected), number).forLord() != Obstacle::None)
                    Stage::current().touches.requirePause(
                        subview(fmt::format("Image_Item_{}", number)).widget("Button_LvUp"));
            });
    }
}

} // namespace

std::unique_ptr<GeneralPage> CreateGeneralJobLayer(GeneralCard& card) {
    return std::make_unique<GeneralJobLayer>(card);
}

} // namespace generals
