#pragma once
#include "App/Gallery/Parts/Lists/ScrollSnap.h"

class Skeleton;
class Template;

// A second way into the merge board, beside the home page's button: it lies two pages below home. Who swipes to the
// page between them goes on to the board, or back home.
class MergeSwipe : public Component
{
public:
    Task<> OnSelectedIndexChanged(int index);

    void Started() override;
    void Fields(FieldList& f) override;

private:
    void OpenBoard();
    void CloseBoard();

    Ref<VerticalScrollSnap> _vss;
    Ref<ScrollView> _mainScroll;  // of the home page; rests while the board is open
    AssetRef<Template> _mergeBoard;
    Ref<SceneObject> _boardPlace, _boardCoinTarget;
    Ref<SceneObject> _coinTargetTrans, _mainMenuCoinTargetTrans;  // where coins fly to; its place at home
    Ref<Skeleton> _skeleton;                                      // ends every change of the page
    std::string _endAnim;
    Ref<SceneObject> _mergeDialog;
    int _lastIndex = 0;
};
