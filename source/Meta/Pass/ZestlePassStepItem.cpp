#include "Meta/Pass/ZestlePassStepItem.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Timeline.h"
#include "Engine/Motion/Tween.h"
#include "Meta/Pass/ZestlePassPrize.h"

void ZestlePassStepItem::SetItemData(int index, int lastSeenIndex, int currentIndex)
{
    _index = index;
    _isPassed = index < lastSeenIndex;
    _txtStep->SetText(std::to_string(index));
    _currentItemObj->SetActive(index == lastSeenIndex && index < currentIndex);  // else it comes in
    _line->Filled = _isPassed ? 1 : 0;
}

void ZestlePassStepItem::ShowPrizes()
{
    _passedObj->SetActive(_isPassed);
    _normalPrize->Show(_index, _isPassed);
    _zestlePrize->Show(_index, _isPassed);
}

Task<> ZestlePassStepItem::ShowLineIn()
{
    _currentItemObj->SetActive(true);
    co_await _lineAnim->PlayBackwards().Done(Life());
}

Task<> ZestlePassStepItem::ShowLineOut()
{
    co_await _lineAnim->Play().Done(Life());
    _currentItemObj->SetActive(false);
}

Task<> ZestlePassStepItem::ShowProgress(double seconds)
{
    co_await Animate(*this, 0, 1, seconds, [this](float filled) { _line->Filled = filled; }).Done(Life());
    _isPassed = true;
    ShowPrizes();
}

void ZestlePassStepItem::Fields(FieldList& f)
{
    f.FIELDS(_normalPrize, _zestlePrize, _txtStep, _line, _currentItemObj, _passedObj, _lineAnim);
}
