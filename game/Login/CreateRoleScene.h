// The scene in which a lord is created: man or woman, portrait, name and kingdom. The player may go back to
// the login.
#pragma once

#include <memory>

#include "engine/stage.h"

std::unique_ptr<engine::Scene> createRoleUI();
