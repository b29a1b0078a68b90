#include "App/Gallery/Parts/Lists/MergeSwipe.h"
#include "Engine/Data/Assets.h"
#include "Engine/Motion/Skeleton.h"
#include "Engine/Scene/Template.h"
#include "Engine/Tasks/Waits.h"

void MergeSwipe::Started()
{
    constexpr int Pages = 3;
    _vss->OnSelectedIndexChanged = [this](int index) { OnSelectedIndexChanged(index).Forget(); };
    _vss->Screens = Pages;
    _vss->StartExecute().Forget();
}

Task<> MergeSwipe::OnSelectedIndexChanged(int index)
{
    const int last = std::exchange(_lastIndex, index);  // before the jump, which selects a page as well
    if (index == 1 && last == 0) OpenBoard();
    else if (index == 1) CloseBoard();

    co_await Delay(0.1, Life());
    _skeleton->Owner().SetActive(true);
    _skeleton->Play(_endAnim, false);
    co_await Delay(1.3, Life());
    _skeleton->Owner().SetActive(false);
}

void MergeSwipe::OpenBoard()
{
    if (!_mergeDialog) _mergeDialog = _mergeBoard->Copy(Owner().In(), *_boardPlace);
    _vss->SetTargetImmidiate(2);
    _mainScroll->SetEnabled(false);
    _coinTargetTrans->SetParent(*_boardCoinTarget, false);
    _coinTargetTrans->SetLocalPosition({});
}

void MergeSwipe::CloseBoard()
{
    _coinTargetTrans->SetParent(*_mainMenuCoinTargetTrans, false);
    _coinTargetTrans->SetLocalPosition({});
    if (_mergeDialog) _mergeDialog->Destroy();
    _vss->SetTargetImmidiate(0);
    _mainScroll->SetEnabled(true);
}

void MergeSwipe::Fields(FieldList& f)
{
    f.FIELDS(_vss, _mainScroll, _mergeBoard, _boardPlace, _boardCoinTarget, _coinTargetTrans, _mainMenuCoinTargetTrans,
        _skeleton, _endAnim);
}
