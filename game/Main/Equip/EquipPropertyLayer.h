// The details of a piece of equipment, with buttons to strengthen, reforge, refine or replace it.
#pragma once

#include <optional>

#include "game/Base/modes.h"
#include "game/Common/screen.h"

namespace equipment {

class EquipPropertyLayer : public Screen {
public:
    /// If the formation opens this screen, it passes the piece's `slot`. If the equipment list opens it,
    /// `box` is the list's open tab, and the player can page through the pieces on that tab.
    EquipPropertyLayer(Grid grid, E_LAYER_TYPE from, Slot slot, std::optional<ENUM_TYPE_BOX> box = {});

private:
    void UpdateProperty(Grid shown);
    void createBaseInfoProperty();
    void createPropertyAttibutes();
    void createPropertyXilianInfo();
    void createPropertySuit();
    void spreadBands();
    void showButtons();

    void page(int step);
    void operate(E_OPERATER operation);
    void change();
    void close();

    Grid grid;
    E_LAYER_TYPE from;
    Slot slot;
    std::optional<ENUM_TYPE_BOX> box;
};

} // namespace equipment
