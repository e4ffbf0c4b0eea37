// A lord as the server knows him. Answers change his records in place; what has changed is pushed to the
// client before the reply, and everything is there again at the next run.
#pragma once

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

    /// What every feature may change. Changes are pushed by themselves.
    MainDataRecord main;
    Generals generals;
    Items items;
    Equips equips;
    /// The formation has no push of its own: the client asks for it.
    Matrix matrix;

    /// What a single feature remembers of the lord: any record with a wire order and a `static constexpr auto
    /// name` to be saved under. Made when it is first asked for. saved.h tells how it may change.
    template <class Record>
    Record& kept();

    /// What is left of a wait, which never lasts longer than `longest`. If more seems to be left, the clock
    /// was put back meanwhile, and the wait counts as over.
    Count secondsUntil(Count moment, Count longest) const {
        Count left = moment - clock.now();
        return left > longest ? 0 : std::max<Count>(0, left);
    }

    /// Where the lord keeps this coin (a row of `coin`), or nullptr for those that he has no purse for.
    Count* purse(CoinId coin);
    /// Takes coins away; false when there are not enough.
    bool pay(CoinId coin, Count price);
    /// Adds items to their stack, or takes them away; false when there are not enough.
    bool addItem(ItemId item, Count count);
    /// Gives the lord a general or a piece of equipment as the tables describe it.
    Grid addGeneral(GeneralId general);
    Grid addEquip(EquipId equip);
    /// A number for an object that is new in the lord's hands.
    Grid newGrid() { return Grid(++lastGrid); }

    /// Sends something unasked: a status of 1 and these values. Lost when the lord is not there.
    template <class... Values>
    void push(int id, const Values&... values) {
        pushBody(id, {1, codec::write(values)...});
    }
    /// The same with a whole body, for a failure for example.
    void pushBody(int id, engine::Json::List body) {
        if (carry) carry(id, std::move(body));
    }

    /// Pushes what has changed since the last time.
    void pushChanges();
    /// From now on the client's records are taken to be those of this moment.
    void settle();

    engine::Json save() const;
    /// False when any of it does not read; the lord is of no use then.
    [[nodiscard]] bool load(const engine::Json& from);

    std::function<void(int id, engine::Json::List body)> carry; ///< to the lord's client, while he is there

private:
    /// What follows from other records: open functions, the generals' worth.
    void workOut();

    struct Kept {
        virtual ~Kept() = default;
        virtual engine::Json save() const = 0;
        virtual bool load(const engine::Json& from) = 0;
    };
    template <class Record>
    struct KeptRecord : Kept {
        Record record{};
        engine::Json save() const override { return saved::write(record); }
        bool load(const engine::Json& from) override { return saved::read(from, record); }
    };
    /// Every record that any feature keeps, by its name. They are known before the first lord is loaded, so
    /// that a save is read whole or not at all.
    using Kinds = std::map<std::string, std::unique_ptr<Kept> (*)()>;
    static Kinds& kinds();
    template <class Record>
    static auto enlist() {
        auto make = []() -> std::unique_ptr<Kept> { return std::make_unique<KeptRecord<Record>>(); };
        auto [place, fresh] = kinds().emplace(Record::name, make);
        if (!fresh) throw std::logic_error(std::string("two records are saved as ") + Record::name);
        return place;
    }
    template <class Record>
    static inline const auto kind = enlist<Record>();

    struct Known {
        MainDataRecord main;
        Generals generals;
        Items items;
        Equips equips;
        Matrix matrix;
    } known;
    std::map<std::string, std::unique_ptr<Kept>> records;
    engine::Json loaded; ///< what another build kept there is handed on
    std::int64_t lastGrid = 100;
};

template <class Record>
Record& Player::kept() {
    auto& place = records[Record::name];
    if (!place) place = kind<Record>->second();
    return static_cast<KeptRecord<Record>&>(*place).record;
}
