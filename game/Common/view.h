// A screen, a row or a cell, as its code speaks to it: by the names that its layout gives the widgets.
//
//     cell.setIcon("Image_Item", goods.ItemID);
//     cell.setText("Label_ItemName", thing(goods.ItemID).name);
//     cell.setNumber("Label_CostNum", price);
//     cell.setShown("Image_Soldout", left == 0);
//     cell.onTap("btn_buy", [this, grid] { buy(grid); });
//
// A Screen is a View of itself, so there it is just setText(…). A name that is not there is a fault in the
// log; the code goes on with a hidden stand-in.
#pragma once

#include <functional>
#include <string_view>

#include "engine/label.h"
#include "engine/widget.h"
#include "game/Base/ids.h"

struct Icon;

/// Only points at its node: pass and capture it by value. A callback that may outlive the node (a reply for a
/// list that is filled again meanwhile) keeps an engine::Handle instead.
class View {
public:
    explicit View(engine::Node& root) : root(&root) {}

    engine::Node& node() const { return *root; }
    /// A widget at any depth below, for what the words further down do not say.
    template <class T = engine::Node>
    T& widget(std::string_view name) const {
        if (T* found = root->find<T>(name)) return *found;
        return static_cast<T&>(standIn(name, std::make_unique<T>()));
    }
    /// What hangs on a widget, where names come more than once: part("Panel_2").setText("Label_name", …).
    View part(std::string_view name) const { return View(widget(name)); }
    /// Every widget that was asked for was there.
    bool whole() const;

    /// Of a text, or the caption of anything else. With `room` a text shrinks rather than be wider.
    void setText(std::string_view name, std::string_view text, float room = 0) const;
    void setNumber(std::string_view name, Count number) const;
    /// Markup (markup.h) in the place and style of a text of the layout, wrapped at a width.
    void setMarkup(std::string_view name, std::string_view markup, float width = 0) const;
    /// Of a text or a caption; colors.h has the kit's.
    void setColour(std::string_view name, engine::Colour colour) const;
    void setPicture(std::string_view name, std::string_view picture) const;
    /// An item, a currency, a general … or an Icon (icons.h), on a slot.
    void setIcon(std::string_view name, const Icon& icon) const;
    /// Fills a bar and writes "12/30" on it.
    void setProgress(std::string_view name, Count reached, Count goal) const;
    /// Writes "12/30" into a text, red while it is too little.
    void setNeed(std::string_view name, Count have, Count need) const;

    void setShown(std::string_view name, bool shown) const;
    /// A button that is not enabled looks so; anything else just takes no touches.
    void setEnabled(std::string_view name, bool enabled) const;
    /// With every picture and figure that hangs on it by now; without a name, the whole view.
    void setGrey(std::string_view name, bool grey) const;
    void setGrey(bool grey) const;

    /// Calls back when a button, or anything else, is released on itself (see widgets.h); without a name, the
    /// whole view.
    engine::Node& onTap(std::string_view name, std::function<void()> callback, bool shrinks = true) const;
    engine::Node& onTap(std::function<void()> callback, bool shrinks = true) const;

private:
    engine::Node& standIn(std::string_view missing, std::unique_ptr<engine::Node> node) const;

    engine::Node* root;
};

/// How full a bar is, from 0 to 100 whatever a server says; empty when nothing would fill it.
float percentFull(Count now, Count most);
