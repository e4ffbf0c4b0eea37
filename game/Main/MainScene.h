// The main city. Its twelve buildings open the features, whose screens appear on top of the city. It updates
// itself from the caches.
#pragma once

#include "game/Main/MainRootLayer.h"
#include "game/Main/town.h"

class MainScene : public TownScene {
public:
    MainScene();
    ~MainScene() override;
    /// The existing city, even while another scene covers it, or nullptr.
    static MainScene* GetPScene();

    engine::Node& GetControlUI() override { return root; }
    /// Adds or removes the button ring, which is shown while no screen covers the city.
    void AddSystemBtn();
    void ClearRootBtn();

    // For the tutorial: scrolls to buildings further right, and back.
    void GuideScroll();
    void BackScrollView();

protected:
    void frontChanged(Screen* screen) override;
    void onSceneEvent(engine::SceneEvent event) override;

private:
    void place();
    void showBuildings();

    MainRootLayer& root;
    Town town;
    bool guided = false; ///< whether GuideScroll() has moved the city
};
