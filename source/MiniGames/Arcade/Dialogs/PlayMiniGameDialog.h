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
class Toast;
class UserWallet;

// The game of a finished merge board. The first play is free; each further one costs a gem.
class PlayMiniGameDialog : public AnimatedUIAsync<std::string, PlayMiniGameDialog>
{
public:
    void Init(std::string episodeId, const AreasCollection& areas, const MiniGameCatalogue& catalogue,
        MergeGridData& mergeGridData, MiniGameVisit& visit, const DynamicTexts& texts, IStorageApi& storageApi,
        const UserWallet& wallet, IBankApi& bankApi, Toast& toast);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    bool IsFree() const;
    Task<> PlayMiniGame();

    Ref<Button> _btnPlay;
    Ref<SceneObject> _freePlayPanel, _gemPlayPanel, _thumbnailParent;
    Ref<Scrivo> _txtTitle, _txtDesc;

    std::string _episodeId;
    MiniGameRef _game;
    MergeGridData* _mergeGridData = nullptr;
    MiniGameVisit* _visit = nullptr;
    const DynamicTexts* _texts = nullptr;
    IStorageApi* _storageApi = nullptr;
    const UserWallet* _wallet = nullptr;
    IBankApi* _bankApi = nullptr;
    Toast* _toast = nullptr;
};
