// Caches of what the servers sent last. Each holds one record, which is empty until the first reply. Replies
// and pushes fill it; screens read it in place and listen for changes.
#pragma once

#include <algorithm>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/signal.h"
#include "game/Base/ids.h"

/// What listeners are told about a change.
struct Change {
    bool asked = false; ///< whether a request was waiting for the data
};

/// When a cache is cleared. All caches are cleared when another lord logs in; those with `AnotherWar` also
/// when the map of the war is unloaded.
enum class ClearOn { AnotherLord, AnotherWar };

/// The base of all caches. Registers each one, so that resetCaches() finds it.
class AnyCache {
public:
    explicit AnyCache(ClearOn clearOn = ClearOn::AnotherLord);
    virtual ~AnyCache();
    AnyCache(const AnyCache&) = delete;
    virtual void reset() = 0;

    const ClearOn clearOn;
};

/// AnotherLord clears all caches, AnotherWar only those of the war.
void resetCaches(ClearOn event = ClearOn::AnotherLord);

template <class Record>
class ServerCache : public AnyCache {
public:
    using AnyCache::AnyCache;

    const Record& operator*() const { return record; }
    const Record* operator->() const { return &record; }
    /// Whether the cache has been filled.
    explicit operator bool() const { return filled; }

    /// Replaces the record and notifies the listeners.
    void fill(Record fresh, Change change = {}) {
        record = std::move(fresh);
        filled = true;
        changed.publish(change);
    }
    /// Changes the record in place with `edit(record)`, then notifies the listeners.
    template <class Edit>
    void update(Edit edit, Change change = {}) {
        edit(record);
        filled = true;
        changed.publish(change);
    }
    /// For changes that do not notify the listeners.
    Record& edit() { return record; }

    void reset() override {
        record = Record();
        filled = false;
    }

    engine::Signal<Change> changed;

private:
    Record record;
    bool filled = false;
};

/// The record at an index of a list, from 1; an empty record if there is none.
template <class Record>
const Record& nthOrEmpty(const std::vector<Record>& list, std::int64_t position) {
    static const Record none{};
    return position < 1 || position > std::ssize(list) ? none : list[position - 1];
}

/// A list in the server's order, whose records are identified by their `Grid`.
template <class Record>
class GridList : public std::vector<Record> {
public:
    using std::vector<Record>::vector;
    using Key = decltype(Record::Grid);

    const Record* find(Key grid) const {
        auto found =
            std::find_if(this->begin(), this->end(), [&](const Record& one) { return one.Grid == grid; });
        return found == this->end() ? nullptr : &*found;
    }
    Record* find(Key grid) { return const_cast<Record*>(std::as_const(*this).find(grid)); }

    /// Like find(), but returns an empty record instead of nullptr.
    const Record& get(Key grid) const { return first(&Record::Grid, grid); }
    /// The first record whose `field` has this value, or an empty record.
    template <class Field, class Value>
    const Record& first(Field field, const Value& value) const {
        static const Record none{};
        auto found =
            std::find_if(this->begin(), this->end(), [&](const Record& one) { return one.*field == value; });
        return found == this->end() ? none : *found;
    }

    /// Applies an update. An entry that `keep` accepts replaces the old record with the same `Grid`, or is
    /// appended. For an entry that `keep` rejects, the old record is removed.
    template <class Keep>
    void merge(std::vector<Record> entries, Keep keep) {
        std::unordered_map<Key, std::size_t> places;
        for (std::size_t i = 0; i < this->size(); ++i) places.emplace((*this)[i].Grid, i);
        std::vector<bool> gone(this->size() + entries.size());
        for (Record& entry : entries) {
            auto old = places.find(entry.Grid);
            if (!keep(entry)) {
                if (old == places.end()) continue;
                gone[old->second] = true;
                places.erase(old);
            } else if (old != places.end()) {
                (*this)[old->second] = std::move(entry);
            } else {
                places.emplace(entry.Grid, this->size());
                this->push_back(std::move(entry));
            }
        }
        std::size_t place = 0;
        std::erase_if(*this, [&](const Record&) { return gone[place++]; });
    }
};
