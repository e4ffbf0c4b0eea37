// The caches of the legion and its members.
#include "game/serverDB/corps.h"

#include "game/serverDB/DataTable.h"

static_assert(wire<CorpsInfoRecord>.size == 14);

ServerCache<CorpsInfoRecord> server_CorpsGetInfoDB;
ServerCache<CorpsPage> server_CorpsInfoDB;
ServerCache<CorpsApplications> server_CorpsGetListDB;
ServerCache<CorpsSummary> server_CorpsGetOneInfo;
ServerCache<std::vector<CorpsMemberRecord>> server_CorpsMember;
ServerCache<std::vector<CorpsEventRecord>> server_CorpsDynamicDB;
ServerCache<CorpsPersonRecord> server_CorpsPersonInfo;
ServerCache<CorpsSetting> server_CorpsSettingDB;
ServerCache<RecommendedCountry> server_GetRecomCountryDB;

std::string_view GetCreateCorpsConsumName() {
    auto cost = globalParameter("CorpsCamp", 1);
    auto type = table("consume").getDataById(cost).number("Consume_Type_1");
    return type < 20 ? table("coin").getDataById(type).text("Name")
                     : table("item").getDataById(type).text("name");
}
