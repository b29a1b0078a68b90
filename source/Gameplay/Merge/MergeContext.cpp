#include "Gameplay/Merge/MergeContext.h"
#include "Common/Dialogs/ToastGift.h"
#include "Common/Sound/AudioPlayer.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Storage/MergeGridData.h"
#include "Gameplay/UI/CatalogueTests.h"

void MergeContext::Created()
{
    _needMergeItem->Subscribe(Life(), [this](const NeedMergeItem& request) {
        if (request.ItemId == BankId::Gem) ShowGems(request.Count, request.Target->Position());
    });
}

void MergeContext::Fields(FieldList& f)
{
    f.FIELDS(_mergeCore, _toastGiftTemplate, _gemSound, _trailStartTrans, _firstEpisode, _itemsCollectionTest);
}

void MergeContext::Started()
{
    if (!_firstEpisode.empty()) Create(_firstEpisode);
}

MergeParent& MergeContext::Create(const std::string& episodeId)
{
    auto& board = _mergeCore->Copy(Owner().In(), Owner(), MergeParent::Params{episodeId}).Get<MergeParent>();
    board.Owner().SetIndex(0);  // under the gems and trails that still fly
    try
    {
        board.Open(*this, _trailStartTrans.Get());
    }
    catch (...)
    {
        board.Dispose();
        throw;
    }
    return board;
}

std::string MergeContext::LooksFolder() const
{
    return _itemsCollectionTest ? _itemsCollectionTest->ResolveData("merge-board/looks") : "merge-board/looks";
}

void MergeContext::GrantGems(int count, Vector3 shownAt)
{
    _bankApi->Source(BankItemsDTO(BankItem{BankId::Gem, count}).RecordedIn(*_mergeGridData)).Forget();
    ShowGems(count, shownAt);
    _gemSound->PlayForget();
}

void MergeContext::ShowGems(int count, Vector3 shownAt)
{
    std::erase_if(_gems, [](const Ref<SceneObject>& gems) { return !gems; });
    SceneObject& toast = _toastGiftTemplate->Copy(Owner().In(), Owner());
    _gems.emplace_back(toast);
    toast.SetPosition(shownAt);
    toast.Get<ToastGift>().PlayToast({BankId::Gem, count}, true).Forget();
}

void MergeContext::ClearGems()
{
    for (const Ref<SceneObject>& gems : std::exchange(_gems, {}))
        if (gems) gems->Destroy();
}
