// The cache of the generals.
#include "game/serverDB/general.h"

ServerCache<Generals> server_generalDB;
