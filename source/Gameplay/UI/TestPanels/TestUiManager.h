#pragma once
#include "Engine/Scene/SceneTree.h"
#include "Engine/Scene/Template.h"
#include "Gameplay/Pieces/IIngameSoundManager.h"

class WinSequencePlayer;

// The developers' menu, which the levels of a development build have. Two buttons each open a panel: one plays the
// sounds of the board, in the other a level is won or lost at once, and its moves are saved to be replayed.
class TestUiManager : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_soundItem); }

private:
    static constexpr char SoundList[] = "play_id_panel/drp_id/List";

    SceneObject& Part(const std::string& path) const;
    void OnPress(const std::string& button, std::function<void()> action);
    void Toggle(const std::string& part) const;
    void EndLevel(Task<> (WinSequencePlayer::*cheat)());
    void SaveReport();
    void ListSounds();
    void Choose(SoundType sound);
    void Play();

    AssetRef<Template> _soundItem;

    Service<SceneTree> _tree;
    OptionalService<IIngameSoundManager> _sounds;  // outside a level there are none
    SoundType _chosen{};
};
