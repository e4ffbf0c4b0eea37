// A test scene that shows which values a callback sees: the copy that it has captured, or a member that
// several callbacks share.
#include <array>
#include <vector>

#include "engine/log.h"
#include "game/Common/StackScene.h"
#include "game/Common/widgets.h"
#include "game/Test/scenes.h"

using namespace engine;

namespace developer {
namespace {

using Values = std::array<int, 3>;

void PrintData(const Values& values, std::string_view label = "m_Test_") {
    for (std::size_t i = 0; i < values.size(); ++i) log("{}{} = {}", label, i, values[i]);
}

/// Every observer is in both lists, so it is notified twice.
struct Observers {
    void RegisterObserver(int key, std::function<void()> callback) {
        tableObserver.emplace_back(key, callback);
        tableTest.push_back(std::move(callback));
    }
    void Notify() const {
        for (auto& observer : tableObserver) observer.second();
        for (auto& callback : tableTest) callback();
    }

    std::vector<std::pair<int, std::function<void()>>> tableObserver;
    std::vector<std::function<void()>> tableTest;
};

class TestObjects : public TestColumn {
public:
    TestObjects() : TestColumn("TestObjects") {
        CreatTestObj_1({100, 200, 300}, {100, 300});
        CreatTestObj_1({1000, 2000, 3000}, {300, 300});
        CreatTestObj_2({1, 2, 3}, {100, 100});
        CreatTestObj_2({999, 888, 777}, {300, 100});
        Observers observers;
        for (int key : {1, 2, 3, 4}) observers.RegisterObserver(key, [key] { log("{}", key); });
        observers.Notify();
    }

private:
    void CreatTestObj_1(Values values, Vec corner) {
        shared = values;
        panel(values, corner, [this] { PrintData(shared); });
    }

    void CreatTestObj_2(Values values, Vec corner) {
        PrintData(values);
        panel(values, corner, [values] { PrintData(values); });
    }

    void panel(Values values, Vec corner, std::function<void()> then) {
        auto& button = field.add<Button>("Image/button/btn_01_n.png", "Image/button/btn_01_h.png");
        button.position = corner + Vec{200, 75} * .5f;
        setCaption(button, std::to_string(values[0]));
        ::onTap(button, [values, then = std::move(then)] { PrintData(values, "test_"), then(); });
    }

    Values shared{};
};

} // namespace

void createTestObjects(Life&) { PushUILayer<TestObjects>(testSceneTag); }

} // namespace developer
