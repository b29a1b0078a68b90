#include "Engine/Interface/Interface.h"
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Group.h"
#include "Engine/Interface/HitArea.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Interface/Overlay.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Interface/RecyclingList.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Interface/Shadow.h"
#include "Engine/Interface/Slider.h"
#include "Engine/Interface/Toggle.h"

void AddInterface(Scope& project)
{
    project.Add<Layout>(project.Loop());
    project.Add<Pointer>(project.Loop(), project.Get<Screen>());
    project.Add<Keyboard>();
}

void AddInterfaceComponents(ComponentTypes& types)
{
    types.Add<Rectangle>();
    types.Add<Canvas>();
    types.Add<Group>();
    types.Add<RowLayout>();
    types.Add<ColumnLayout>();
    types.Add<GridLayout>();
    types.Add<LayoutItem>();
    types.Add<FitToContent>();
    types.Add<Image>();
    types.Add<Shadow>();
    types.Add<Button>();
    types.Add<Toggle>();
    types.Add<Slider>();
    types.Add<InputField>();
    types.Add<ScrollView>();
    types.Add<RecyclingList>();
    types.Add<Overlay>();
    types.Add<HitArea>();
}
