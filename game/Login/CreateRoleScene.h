// The making of a lord: man or woman, a face, a name and a kingdom. The player may go back to the login.
#pragma once

#include <memory>

#include "engine/stage.h"

std::unique_ptr<engine::Scene> createRoleUI();
