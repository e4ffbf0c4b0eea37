// Reads the descriptions and portraits for the lord creation screen from the design tables.
#include "game/Login/CreateRole.h"

#include "game/serverDB/DataTable.h"

std::vector<std::string> GetPersonInfo(int sex) {
    auto text = globalParameter("RoleDesc", sex);
    std::string_view words = table("txt").getDataById(text).text("Txt");
    std::vector<std::string> lines;
    while (!words.empty() && lines.size() < 3) {
        auto end = std::min(words.find('\n'), words.size());
        lines.emplace_back(words.substr(0, end));
        words.remove_prefix(std::min(end + 1, words.size()));
    }
    return lines;
}

ImageId GetImgHeadID(std::string_view path) { return table("resimg").first("icon_path", path).id<ImageId>(); }
