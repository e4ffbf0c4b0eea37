// What the servers said last. A cache holds one record, empty until the first reply; replies and pushes fill
// it, everybody reads it in place, and whoever shows it listens for its changes.
#pragma once

#include <algorithm>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/signal.h"
#include "game/Base/ids.h"

/// What listeners learn of a change besides that there was one.
struct Change {
    bool asked = false; ///< A request was waiting for it; false for what the server sent by itself.
};

/// How long at most a cache holds what it was told.
enum class Until { AnotherLord, AnotherWar };

/// Every cache there is belongs to those that are emptied together, without being listed anywhere.
class AnyCache {
public:
    explicit AnyCache(Until until = Until::AnotherLord);
    virtual ~AnyCache();
    AnyCache(const AnyCache&) = delete;
    virtual void reset() = 0;

    const Until until;
};

/// Forgets everything, as another lord is about to log in, or only what was said of the war.
void resetCaches(Until event = Until::AnotherLord);

template <class Record>
class ServerCache : public AnyCache {
public:
    using AnyCache::AnyCache;

    const Record& operator*() const { return record; }
    const Record* operator->() const { return &record; }
    /// Whether the server has said anything yet.
    explicit operator bool() const { return filled; }

    /// Replaces the record and tells who listens.
    void fill(Record fresh, Change change = {}) {
        record = std::move(fresh);
        filled = true;
        changed.publish(change);
    }
    /// Corrects the record in place: `edit(…)` changes it, then who listens is told.
    template <class Edit>
    void update(Edit edit, Change change = {}) {
        edit(record);
        filled = true;
        changed.publish(change);
    }
    /// For local corrections that nobody needs to hear of.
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

/// The record at a position of a list, from 1; an empty one when there is none.
template <class Record>
const Record& entry(const std::vector<Record>& list, std::int64_t position) {
    static const Record none{};
    return position < 1 || position > std::ssize(list) ? none : list[position - 1];
}

/// Owned objects in the server's order, known by their `Grid`.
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

    /// The same for those who read one field: an empty record when there is none.
    const Record& get(Key grid) const { return first(&Record::Grid, grid); }
    /// The first record with a value in a field, or an empty one.
    template <class Field, class Value>
    const Record& first(Field field, const Value& value) const {
        static const Record none{};
        auto found =
            std::find_if(this->begin(), this->end(), [&](const Record& one) { return one.*field == value; });
        return found == this->end() ? none : *found;
    }

    /// Applies an update: what is kept replaces its old self in place or comes last, the rest is removed.
    template <class Keep>
    void merge(std::vector<Record> entries, Keep keep) {
        std::unordered_map<Key, std::size_t> places;
        for (std::size_t i = 0; i < this->size(); ++i) places.emplace((*this)[i].Grid, i);
        std::vector<std::size_t> gone;
        for (Record& entry : entries) {
            auto old = places.find(entry.Grid);
            if (!keep(entry)) {
                if (old == places.end()) continue;
                gone.push_back(old->second);
                places.erase(old);
            } else if (old != places.end()) {
                (*this)[old->second] = std::move(entry);
            } else {
                places.emplace(entry.Grid, this->size());
                this->push_back(std::move(entry));
            }
        }
        std::sort(gone.begin(), gone.end());
        std::size_t place = 0;
        std::erase_if(
            *this, [&](const Record&) { return std::binary_search(gone.begin(), gone.end(), place++); });
    }
};
