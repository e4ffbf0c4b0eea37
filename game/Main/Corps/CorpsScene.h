// The legion's town, a scene that is pushed over the city. Its buildings open the features of the legion,
// whose screens appear on top of the town.
#pragma once

namespace legion {

/// Builds the town and enters it, unless it is open already. The legion's record must be loaded.
void CreateCorpsScene();
/// For a lord who has lost his legion: clears the caches of the legion, its members and its technologies, and
/// closes its town if he is there.
void JieSanCallBack();

} // namespace legion
