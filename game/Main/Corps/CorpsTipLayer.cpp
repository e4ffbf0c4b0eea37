// The appointments popup replaces the member's card. Neither checks whether a post is full: if it is, the
// server refuses the appointment.
#include "game/Main/Corps/CorpsTipLayer.h"

#include <array>

#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Main/Chat/doors.h"
#include "game/Main/Corps/CorpsContentData.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Corps/emblems.h"
#include "game/Network/packet/chat.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/science.h"

using namespace engine;

namespace legion {

namespace {

constexpr TipId notResearched{1458}, expelQuestion{1618}, appointed{1619}, holdsItAlready{1648};

void createHeroInfoLayer(View card, const CorpsMemberRecord& member) {
    constexpr float nameRoom = 260;
    card.setIcon("Image_icon", headOf(member.faceID));
    card.setNumber("Label_level", member.level);
    card.setText("Label_name", member.name, nameRoom);
    card.setNumber("Label_power", member.power);
}

class Appointments : public Popup {
public:
    Appointments(Life& opener, const CorpsMemberRecord& member, std::function<void()> changed)
        : Popup(opener, "Image/Corps_SettingInfo.json", "Image_BG", "Button_cancel"),
          member(member),
          changed(std::move(changed)) {
        createHeroInfoLayer(*this, member);
        for (std::size_t place = 0; place < options.size(); ++place)
            if (auto post = CorpsOfficial(place); canChoosePost(n_GolbPosition(), post))
                options[place].onTap([this, post] { select(post); }, false);
            else
                options[place].setShown("Image_lock", true);
        select(member.position);
        onTap("Button_certain", [this] { appoint(); });
    }

private:
    void select(CorpsOfficial post) {
        constexpr Colour dimmed{150, 150, 150};
        selection = post;
        for (std::size_t place = 0; place < options.size(); ++place) {
            bool chosen = CorpsOfficial(place) == post;
            options[place].node().scale = Vec{1, 1} * (chosen ? 1 : .9f);
            options[place].node().tint = chosen ? white : dimmed;
        }
    }

    void appoint() {
        if (GetScienceLevel(E_SCIENCE_TYPE_CORPS_OFFICER) == 0)
            return ShowCommonTips(life, notResearched, {}, [this](bool research) {
                remove();
                if (research) ShowTechnology(E_SCIENCE_TYPE_CORPS_OFFICER);
            });
        if (selection == member.position) return ShowCommonTips(holdsItAlready, {nameOf(selection)});
        Packet_CorpsAppoint.ask(
            life, {selection, member.userID},
            [this] {
                ShowCommonTips(appointed, {member.name, nameOf(selection)});
                remove();
                changed();
            },
            closeIfConnectionLost());
    }

    CorpsMemberRecord member;
    std::function<void()> changed;
    /// The widgets of the posts to choose from, in the order of CorpsOfficial.
    std::array<View, 5> options{subview("Image_general"), subview("Image_Ugeneral"), subview("Image_42"),
                                subview("Image_shengnv"), subview("Image_ComPeople")};
    CorpsOfficial selection{};
};

class MemberCard : public Popup {
public:
    MemberCard(Life& opener, const CorpsMemberRecord& member, CardCallbacks callbacks)
        : Popup(opener, "Image/CorpsMemberLayer.json", "Image_BG", "Button_return"),
          member(member),
          callbacks(std::move(callbacks)) {
        createHeroInfoLayer(*this, member);
        setText("Label_position", nameOf(member.position));
        setColour("Label_position", colourOf(member.position));

        bool other = !isSelf(member.userID);
        bool officer = n_GolbPosition() != CorpsOfficial::Member;
        setShown("Label_self", !other);
        onTap("Button_PrivateChat", [this] { talk(); }).visible = other;
        onTap("Button_alterPosition", [this] { createSetPositionLayer(); }).visible = other && officer;
        onTap("Button_LeaveCorps", [this] { expel(); }).visible = other && officer;
    }

private:
    void createSetPositionLayer() {
        Packet_ScienceLevel.ask(life, {}, [this] {
            remove();
            if (std::ssize(*server_ScienceLevelDB) >= E_SCIENCE_TYPE_CORPS_OFFICER)
                showPopup<Appointments>(opener, layerAlterPosition_Tag, member, callbacks.membersChanged);
        });
    }

    /// Requests the member's current name before the chat opens: the member list may be out of date.
    void talk() {
        Packet_GetGamerInfo.askQuietly(life, {member.userID}, [this] {
            callbacks.chatOpens();
            chat::ShowPrivateChat(server_GamerInfoDB->name);
        });
    }

    void expel() {
        confirm(life, expelQuestion, {member.name}, [this] {
            Packet_CorpsExpel.ask(
                life, {member.userID},
                [this] {
                    remove();
                    callbacks.membersChanged();
                },
                closeIfConnectionLost());
        });
    }

    CorpsMemberRecord member;
    CardCallbacks callbacks;
};

} // namespace

void CreatePositionLayer(Life& opener, const CorpsMemberRecord& member, CardCallbacks callbacks) {
    showPopup<MemberCard>(opener, layerCorpsPosition, member, std::move(callbacks));
}

} // namespace legion
