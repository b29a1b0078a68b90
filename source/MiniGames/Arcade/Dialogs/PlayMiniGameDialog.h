#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "MiniGames/Arcade/MiniGameCatalogue.h"

class AreasCollection;
class DynamicTexts;
class IBankApi;
class IStorageApi;
class MergeGridData;
class MiniGameVisit;
class Scrivo;
class PlayerPrefsPro;
class Toast;
class UserWallet;

// The game of a finished merge board. The first play is free; each further one costs a gem.
class PlayMiniGameDialog : public AnimatedUIAsync<PlayMiniGameDialog>
{
public:
    struct Params
    {
        std::string EpisodeId;
    };

    void Created() override;
    void Fields(FieldList& f) override;

private:
    bool IsFree() const;
    Task<> PlayMiniGame();

    Ref<Button> _btnPlay;
    Ref<SceneObject> _freePlayPanel, _gemPlayPanel, _thumbnailParent;
    Ref<Scrivo> _txtTitle, _txtDesc;

    const Params _params = Given();
    Service<MergeGridData> _mergeGridData;
    Service<const PlayerPrefsPro> _preferences;
    Service<MiniGameVisit> _visit;
    Service<const DynamicTexts> _texts;
    Service<IStorageApi> _storageApi;
    Service<const UserWallet> _wallet;
    Service<IBankApi> _bankApi;
    Service<Toast> _toast;
    Service<const AreasCollection> _areas;
    Service<const MiniGameCatalogue> _catalogue;

    MiniGameRef _game;
};
