// The main city, where the lord is between his deeds: its twelve buildings open the features, whose screens
// stack on it. Everything that it shows follows the server's records by itself.
#pragma once

#include "game/Main/MainRootLayer.h"
#include "game/Main/town.h"

class MainScene : public TownScene {
public:
    MainScene();
    ~MainScene() override;
    /// The one that lives, even while another scene covers it, or nullptr.
    static MainScene* GetPScene();

    engine::Node& GetControlUI() override { return root; }
    /// The root button ring, open. It is away while a screen covers the city.
    void AddSystemBtn();
    void ClearRootBtn();

    // For the tutorial, when it points at what lies further right.
    void GuideScroll();
    void BackScrollView();

protected:
    void inFront(Screen* screen) override;
    void happened(engine::SceneEvent event) override;

private:
    void place();
    void showBuildings();

    MainRootLayer& root;
    Town town;
    bool guided = false; ///< GuideScroll() has moved the city
};
