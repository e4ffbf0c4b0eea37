// The lord's caches.
#include "game/serverDB/lord.h"

static_assert(wire<MainDataRecord>.size == 53, "wirePosition() relies on it");

ServerCache<MainDataRecord> server_mainDB;
ServerCache<std::vector<ZhuanJing>> g_MainZhuanJingTable;
