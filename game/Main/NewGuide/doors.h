// The tutorial: fifteen stages for new lords. game/Common/tutorial.h has the lord's progress;
// game/Common/finger.h explains what screens must do for it.
#pragma once

class HomeScene;

namespace tutorial {

/// Called whenever a home scene is entered. In the city, starts the tutorial at the lord's stage, unless it
/// is running or finished.
void CreateNewGuideManager(HomeScene& home);

} // namespace tutorial
