// Access to the widgets of a screen, a row or a cell, by the names that they have in the layout.
//
//     cell.setIcon("Image_Item", goods.ItemID);
//     cell.setText("Label_ItemName", infoOf(goods.ItemID).name);
//     cell.setNumber("Label_CostNum", price);
//     cell.setShown("Image_Soldout", left == 0);
//     cell.onTap("btn_buy", [this, grid] { buy(grid); });
//
// A Screen is a View of itself, so its code just calls setText(…). If a widget is missing, that is logged and
// a hidden placeholder is used instead.
#pragma once

#include <functional>
#include <string_view>

#include "engine/label.h"
#include "engine/widget.h"
#include "game/Base/ids.h"

struct Icon;

/// A View is only a pointer to its node: pass and capture it by value. A callback that may outlive the node
/// needs an engine::Handle instead, for example if a list may be filled again before a reply arrives.
class View {
public:
    explicit View(engine::Node& root) : root(&root) {}

    engine::Node& node() const { return *root; }
    /// A widget at any depth below this node, for anything that the functions below do not offer.
    template <class T = engine::Node>
    T& widget(std::string_view name) const {
        if (T* found = root->find<T>(name)) return *found;
        return static_cast<T&>(standIn(name, std::make_unique<T>()));
    }
    /// A view of one widget, for names that occur several times: subview("Panel_2").setText("Label_name", …).
    View subview(std::string_view name) const { return View(widget(name)); }
    /// Whether every widget that was used so far exists.
    bool hasAllWidgets() const;

    /// Sets a label's text, or the caption of any other widget. A text wider than `room` is scaled down.
    void setText(std::string_view name, std::string_view text, float room = 0) const;
    void setNumber(std::string_view name, Count number) const;
    /// Shows markup (markup.h) in the place and style of a label, wrapped at `width` (0: not wrapped).
    void setMarkup(std::string_view name, std::string_view markup, float width = 0) const;
    /// The colour of a label or a caption; colors.h lists the usual ones.
    void setColour(std::string_view name, engine::Colour colour) const;
    void setPicture(std::string_view name, std::string_view picture) const;
    /// Shows an icon. The ids of items, currencies, generals … convert to one (icons.h).
    void setIcon(std::string_view name, const Icon& icon) const;
    /// Fills a bar and writes "12/30" on it.
    void setProgress(std::string_view name, Count reached, Count goal) const;
    /// Writes "12/30" into a label: red if `have` is less than `need`, otherwise green.
    void setNeed(std::string_view name, Count have, Count need) const;

    void setShown(std::string_view name, bool shown) const;
    /// A disabled button also looks disabled; any other widget only stops taking touches.
    void setEnabled(std::string_view name, bool enabled) const;
    /// Greys a widget with all pictures and figures in it, but not those that are added later. Without a
    /// name, greys the whole view.
    void setGrey(std::string_view name, bool grey) const;
    void setGrey(bool grey) const;

    /// Calls back when a widget is tapped, whether it is a button or not (see widgets.h). Without a name, the
    /// whole view reacts to taps.
    engine::Node& onTap(std::string_view name, std::function<void()> callback, bool shrinks = true) const;
    engine::Node& onTap(std::function<void()> callback, bool shrinks = true) const;

private:
    engine::Node& standIn(std::string_view missing, std::unique_ptr<engine::Node> node) const;

    engine::Node* root;
};

/// How full a bar is: always 0 to 100, and 0 if `most` is not positive.
float percentFull(Count now, Count most);
