// Fills a template of a design table, "创建军团需要花费%d%s", with what there is. No argument can break it: a
// missing one leaves nothing, a surplus one is left out, and signs in an argument mean nothing.
#pragma once

#include <string>
#include <string_view>
#include <vector>

std::string fillTemplate(std::string_view text, const std::vector<std::string>& arguments);
