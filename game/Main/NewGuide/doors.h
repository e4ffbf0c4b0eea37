// The tutorial, which leads a new lord through fifteen stages. What it asks of the screens on its way, and
// how far a lord has come, stands in game/Common/tutorial.h.
#pragma once

class HomeScene;

namespace tutorial {

/// Whenever a home has been entered: begins in the city with the stage that the lord has reached, unless the
/// tutorial is under way there, or over.
void CreateNewGuideManager(HomeScene& home);

} // namespace tutorial
