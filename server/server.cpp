// A small game server for playing and testing on one machine.
