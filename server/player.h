// A lord on the server. Answers change his records in place. Changes are pushed to the client before the
// reply, and saved for the next run.
#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>

#include "engine/clock.h"
#include "game/Network/codec.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/general.h"
#include "game/serverDB/item.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/matrix.h"
#include "server/saved.h"

class Player {
public:
    Player(PlayerId id, engine::Clock& clock, engine::Dice& dice) : id(id), clock(clock), dice(dice) {}

    const PlayerId id;
    engine::Clock& clock;
    engine::Dice& dice;

    /// These records may be changed by any feature. Changes are pushed automatically.
    MainDataRecord main;
    Generals generals;
    Items items;
    Equips equips;
    /// The formation is never pushed: the client requests it.
    Matrix matrix;

    /// What a single feature stores about the lord: any record with a list of fields (`wire`) and a `static
    /// constexpr auto name` to save it under. Created on first use. saved.h explains how such records may
    /// change.
    template <class Record>
    Record& stored();

    /// Seconds until `moment`, for a wait that never lasts longer than `longest`. If more seems to be left,
    /// the clock has been set back, and the wait counts as over.
    Count secondsUntil(Count moment, Count longest) const {
        Count left = moment - clock.now();
        return left > longest ? 0 : std::max<Count>(0, left);
    }

    /// The lord's balance of a coin (a row of `coin`), or nullptr if it is not a coin that lords own.
    Count* balanceOf(CoinId coin);
    /// Takes coins away. Returns false if there are not enough.
    bool pay(CoinId coin, Count price);
    /// Adds items, or removes them if `count` is negative. Returns false if there are not enough.
    bool addItem(ItemId item, Count count);
    /// Gives the lord a general or a piece of equipment as the tables describe it.
    Grid addGeneral(GeneralId general);
    Grid addEquip(EquipId equip);
    /// A new number to identify an object of the lord.
    Grid newGrid() { return Grid(++lastGrid); }

    /// Sends a push: a status of 1 and these values. It is lost if the lord is offline.
    template <class... Values>
    void push(int id, const Values&... values) {
        pushBody(id, {1, codec::write(values)...});
    }
    /// Sends a push with a complete body, for example one whose status is a failure.
    void pushBody(int id, engine::Json::List body) {
        if (sendPush) sendPush(id, std::move(body));
    }

    /// Pushes all records that have changed since the last call.
    void pushChanges();
    /// Treats the current records as known to the client: only later changes are pushed.
    void settle();

    engine::Json save() const;
    /// Returns false if any record cannot be read; the lord is unusable then.
    [[nodiscard]] bool load(const engine::Json& from);

    /// Sends a message to the lord's client. Empty while he is offline.
    std::function<void(int id, engine::Json::List body)> sendPush;

private:
    /// Updates what depends on other records: open functions, the best contest rank, the generals' values.
    void updateDerived();

    struct Stored {
        virtual ~Stored() = default;
        virtual engine::Json save() const = 0;
        virtual bool load(const engine::Json& from) = 0;
    };
    template <class Record>
    struct StoredRecord : Stored {
        static_assert(codec::Record<Record>, "list the record's fields in `wire` (game/Base/wire.h)");
        Record record{};
        engine::Json save() const override { return saved::write(record); }
        bool load(const engine::Json& from) override { return saved::read(from, record); }
    };
    /// All types of records that features store, by name. Every type is registered before the first lord is
    /// loaded, so that a save is read completely or not at all.
    using Kinds = std::map<std::string, std::unique_ptr<Stored> (*)()>;
    static Kinds& kinds();
    template <class Record>
    static auto registerKind() {
        auto make = []() -> std::unique_ptr<Stored> { return std::make_unique<StoredRecord<Record>>(); };
        auto [place, fresh] = kinds().emplace(Record::name, make);
        if (!fresh) throw std::logic_error(fmt::format("two records are saved as {}", Record::name));
        return place;
    }
    template <class Record>
    static inline const auto kind = registerKind<Record>();

    struct PushedRecords {
        MainDataRecord main;
        Generals generals;
        Items items;
        Equips equips;
        Matrix matrix;
    } lastPushed;
    std::map<std::string, std::unique_ptr<Stored>> records;
    /// The save as it was read. If it has records that this build does not know, save() writes them back.
    engine::Json loaded;
    std::int64_t lastGrid = 100;
};

template <class Record>
Record& Player::stored() {
    auto& place = records[Record::name];
    if (!place) place = kind<Record>->second();
    return static_cast<StoredRecord<Record>&>(*place).record;
}
