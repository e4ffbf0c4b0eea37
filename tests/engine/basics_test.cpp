// The engine's basic tools: JSON, timers, signals, storage, text and the calendar.
#include <gtest/gtest.h>

#include <atomic>
#include <fstream>
#include <semaphore>

#include "engine/clock.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/scheduler.h"
#include "engine/signal.h"
#include "engine/store.h"
#include "engine/utf8.h"
#include "tests/folder.h"

using namespace engine;

TEST(Json, ConvertsBetweenNumbersAndTexts) {
    auto json = *Json::parse(R"([12, "34", 5.5, "x", [1, [2]], {"a": 7}, 9007199254740993, true, "6.0"])");
    EXPECT_EQ(json[0].string(), "12");
    EXPECT_EQ(json[1].integer(), 34);
    EXPECT_EQ(json[2].integer(), std::nullopt);
    EXPECT_EQ(json[2].string(), "5.5");
    EXPECT_EQ(json[3].integer(), std::nullopt);
    EXPECT_EQ(json[4][1][0].integer(), 2);
    EXPECT_EQ(json[5]["a"].integer(), 7);
    EXPECT_EQ(json[6].integer(), 9007199254740993);
    EXPECT_EQ(json[8].integer(), 6);
    EXPECT_TRUE(json[99].isNull());
    EXPECT_EQ(*Json::parse(json.serialized()), json);
}

TEST(Json, RejectsBrokenAndDeeplyNestedTexts) {
    for (std::string text : {"", "[1,", "[1] x", "{\"a\"}", "\xff\xfe", "[\"\xff\"]"})
        EXPECT_FALSE(Json::parse(text)) << text;
    EXPECT_TRUE(Json::parse(std::string(64, '[') + std::string(64, ']')));
    EXPECT_FALSE(Json::parse(std::string(65, '[') + std::string(65, ']')));
    EXPECT_FALSE(Json::parse(std::string(1000000, '[')));
}

TEST(Scheduler, TimersRunAtIntervalsAndCanCancelThemselves) {
    Scheduler scheduler;
    int ticks = 0, frames = 0, once = 0;
    Timer timer = scheduler.every(1, [&] {
        if (++ticks == 3) timer.cancel();
    });
    Timer frame = scheduler.every(0, [&] { ++frames; });
    Timer single = scheduler.after(0.5, [&] { ++once; });
    for (int i = 0; i < 59; ++i) scheduler.advance(1.0 / 60);
    EXPECT_EQ(ticks, 0);
    for (int i = 0; i < 241; ++i) scheduler.advance(1.0 / 60);
    EXPECT_EQ(ticks, 3);
    EXPECT_EQ(frames, 300);
    EXPECT_EQ(once, 1);
    EXPECT_FALSE(timer.running());
}

TEST(Scheduler, ACallbackMayReplaceItsOwnTimer) {
    Scheduler scheduler;
    std::string order;
    Timer timer = scheduler.every(1, [&] {
        order += 'a';
        timer = scheduler.after(1, [&] { order += 'b'; });
    });
    scheduler.advance(1);
    scheduler.advance(1);
    scheduler.advance(1);
    EXPECT_EQ(order, "ab");
}

TEST(Signal, ListenersMayUnsubscribeDuringACall) {
    Signal<int> signal;
    int sum = 0;
    Subscription second;
    Subscription first = signal.listen([&](int value) {
        sum += value;
        second.end();
    });
    second = signal.listen([&](int) { sum += 100; });
    signal.publish(1);
    signal.publish(2);
    EXPECT_EQ(sum, 3);
}

TEST(Store, KeepsValuesAndSurvivesABrokenFile) {
    Folder folder;
    auto file = folder.path / "kept" / "values.json";
    {
        Store store(file);
        EXPECT_FALSE(store.flag("FightSet"));
        EXPECT_EQ(store.text("server_name"), "");
        store.set("FightSet", true);
        store.set("server_name", "桃园");
        store.set("day", 7);
    }
    Store again(file);
    EXPECT_TRUE(again.flag("FightSet"));
    EXPECT_EQ(again.text("server_name"), "桃园");
    EXPECT_EQ(again.integer("day"), 7);
    std::ofstream(file) << "{half";
    EXPECT_EQ(Store(file).integer("day"), 0);
}

TEST(Store, ASaveNeverReplacesANewerOne) {
    Folder folder;
    Store store(folder.path / "values.json");
    for (int day = 1; day <= 30; ++day) store.set("day", day), store.save();
    finishSaves();
    EXPECT_EQ(Store(folder.path / "values.json").integer("day"), 30);
}

TEST(Store, ASlowDiskDoesNotGetValuesThatAreOutOfDate) {
    Folder folder;
    Store store(folder.path / "values.json");
    std::filesystem::create_directory(folder.path / "values.json.new"); // each attempt to write fails
    std::atomic<int> attempts = 0;
    std::binary_semaphore diskIsFree(0);
    setLogSink([&](std::string_view) {
        if (++attempts == 1) diskIsFree.acquire();
    });
    for (int day = 1; day <= 30; ++day) store.set("day", day), store.save();
    diskIsFree.release();
    finishSaves();
    setLogSink({});
    EXPECT_LE(attempts, 2) << "only the first and the last save have to be written";
    std::filesystem::remove(folder.path / "values.json.new");
    EXPECT_TRUE(store.flush());
    EXPECT_EQ(Store(folder.path / "values.json").integer("day"), 30);
}

TEST(Characters, TextsAreSplitAtCharacterBoundaries) {
    EXPECT_EQ(characters("a关羽").size(), 3u);
    EXPECT_EQ(codepoint("关"), U'关');
    EXPECT_EQ(characters("\xe5\x85").size(), 2u);
    EXPECT_EQ(cleaned("a\x01\xff关\n\xed\xa0\x80"), "a关\n");
}

TEST(Clock, DatesFollowTheCalendar) {
    Clock clock(1703980800, 8 * 3600); // 2023-12-31 08:00 in China
    EXPECT_EQ(clock.date().hour, 8);
    EXPECT_EQ(clock.date().weekday, 7);
    EXPECT_EQ(Clock::daysOfMonth(2024, 2), 29);
    EXPECT_EQ(Clock::daysOfMonth(2100, 2), 28);
}
