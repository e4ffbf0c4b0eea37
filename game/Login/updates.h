// Content updates: which there are, and their installation.
#pragma once

class Session;

class Updates {
public:
    explicit Updates(Session& session) : session(session) {}

    /// Asks the gateway where updates lie, and goes on to the loading screen with what is found there.
    void check();

private:
    Session& session;
};
