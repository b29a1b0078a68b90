#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"
#include "Framework/Storage/ZestlePassData.h"
#include <map>

class DynamicTexts;
class Group;
class IBankApi;
class IStorageApi;
class RewardIcon;
class Template;
class Toast;
class ZestlePassLogic;

// One of the two prizes of a step. The pass's prize of step 0 is the pass itself: claiming it activates it.
class ZestlePassPrize : public Component
{
public:
    void Show(int index, bool isPassed);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    const ZestlePassStepPrize& Prize() const;
    bool IsThePassItself() const { return _needsPass && _index == 0; }
    bool LacksPass() const;
    bool IsClaimed() const;
    bool IsHeldBack() const;
    bool CanBeClaimed() const { return _isPassed && !LacksPass() && !IsClaimed(); }

    void ShowPicture();
    void Explain();
    Task<> Claim();
    Task<> ShowPrizeToast(std::vector<BankItem> prizes);

    bool _needsPass = false;
    Ref<RewardIcon> _icon;
    Ref<Image> _picture;  // instead, for a chest and for the pass
    std::map<std::string, PictureRef> _chestIconDic;
    PictureRef _passPicture;
    Ref<Rectangle> _content;  // moves aside for the claim button or for the amount
    float _contentShift = 0;
    Ref<Rectangle> _amount;  // beside the picture, or below it while the claim button stands there
    Vector2 _amountBeside, _amountBelow;
    Ref<Group> _card;
    Ref<Button> _btnClaim, _btnShow;
    Ref<SceneObject> _claimedObj, _lockObj;
    AssetRef<Template> _giftToast;
    double _delayBetweenItems = 0.2;  // seconds

    Service<const ZestlePassDef> _def;
    Service<ZestlePassLogic> _logic;
    Service<ZestlePassData> _data;
    Service<IBankApi> _bankApi;
    Service<IStorageApi> _storageApi;
    Service<const DynamicTexts> _texts;
    Service<Toast> _toast;
    Service<Topic<DoneZestlePassUpdate>> _claimed;

    int _index = 0;
    bool _isPassed = false;
    Task<> _toasts;  // of a claim; the mark follows them
};
