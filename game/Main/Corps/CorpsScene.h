// The legion's town, a home that lies over the city: thirteen buildings open what a legion offers, and their
// screens stack on it. All that it shows follows the server's records by itself.
#pragma once

namespace legion {

/// Builds the town from the legion's record, which has to be there, and enters it; never a second one.
void CreateCorpsScene();
/// The lord has no legion any more: what was known of it is forgotten, and its town closes if he is in it.
void JieSanCallBack();

} // namespace legion
