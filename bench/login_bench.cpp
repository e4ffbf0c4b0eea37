// Decoding the login data of a rich lord: his record, 300 items, 200 pieces of equipment and 80 generals.
#include <benchmark/benchmark.h>

#include "game/Network/PacketCmd.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/general.h"
#include "game/serverDB/item.h"
#include "game/serverDB/lord.h"
#include "tests/messages.h"

namespace {

template <class Record>
std::string listOf(int count, Record record) {
    std::vector<Record> list;
    for (int i = 1; i <= count; ++i) {
        record.Grid = Grid(i);
        list.push_back(record);
    }
    return engine::Json(engine::Json::List{1, codec::write(list)}).serialized();
}

void decodeLogin(benchmark::State& state) {
    Notes prompts;
    PacketManage packets(prompts, [](NetPacket) {});
    engine::Json lord = codec::write(MainDataRecord{.name = "张翼德", .level = 60});
    lord.edit().insert(lord.edit().begin(), 1);
    EquipRecord piece{{}, EquipId(1011), 60, 10, 500, std::vector<EquipAttribute>(5, {1, 100, 200, 0})};
    std::pair<int, std::string> replies[] = {
        {MS_C_GETBASEDATA_RETURN, lord.serialized()},
        {MS_C_GETBAGITEMLIST_RETURN, listOf(300, ItemRecord{{}, E_BAGITEM_TYPE_DRUG, ItemId(206), 99, 1})},
        {MS_C_GETEQUIPLIST_RETURN, listOf(200, piece)},
        {MS_C_GETGENERALLIST_RETURN, listOf(80, GeneralRecord())},
    };
    for (auto _ : state)
        for (const auto& [id, body] : replies) packets.Excute(TYPE_MS_C, id, body);
    if (server_itemDB->size() != 300 || server_equipDB->size() != 200 || server_generalDB->size() != 80)
        state.SkipWithError("the lists did not arrive");
}
BENCHMARK(decodeLogin)->Unit(benchmark::kMillisecond);

void findByGrid(benchmark::State& state) {
    Equips equips;
    for (int i = 1; i <= 240; ++i) equips.push_back({Grid(i), EquipId(1011)});
    for (auto _ : state) benchmark::DoNotOptimize(equips.GetLevelByGrid(Grid(200)));
}
BENCHMARK(findByGrid);

} // namespace
