// What the lord's actions cost and bring him.
#pragma once

#include <fmt/format.h>

#include <map>

#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/item.h"
#include "game/serverDB/lord.h"

struct Holdings {
    /// How many currencies and items the client's caches have gained and lost since the last call, by name:
    /// "元宝-20 银币+6000". Leaves out equipment.
    std::string changes() {
        std::map<std::string_view, Count> now;
        for (const auto& [name, count] : held) now[name] = 0;
        for (TableRow row : table("coin").rows())
            if (auto purse = purseOf(row.id<CoinId>()))
                now[infoOf(row.id<CoinId>()).name] = *server_mainDB.*purse;
        for (const ItemRecord& stack : *server_itemDB) now[infoOf(stack.ItemID).name] += stack.Count;
        std::string changes;
        for (const auto& [name, count] : now)
            if (count != held[name])
                changes += fmt::format("{}{}{:+}", changes.empty() ? "" : " ", name, count - held[name]);
        held = now;
        return changes;
    }

private:
    std::map<std::string_view, Count> held;
};
