// The formation's cache.
#include "game/serverDB/matrix.h"

#include "game/serverDB/all.h"

ServerCache<Matrix> server_matrixDB;

CacheList matrixCaches() { return {&server_matrixDB}; }
