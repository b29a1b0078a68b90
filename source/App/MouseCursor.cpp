#include "App/MouseCursor.h"
#include "Common/Controls/KeyNavigation.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/InputField.h"
#include "Engine/Interface/Pointer.h"

void MouseCursor::Update()
{
    constexpr int FramesBetweenLooks = 4;  // also under a resting mouse: buttons come and go
    SDL_Window* window = SDL_GetMouseFocus();
    if (!window || _project.Get<Pointer>().IsDown() || _project.Loop().Frame() % FramesBetweenLooks != 0) return;
    const SDL_SystemCursor wanted = WantedIn(window);
    if (std::exchange(_shown, wanted) == wanted) return;
    if (!_made[wanted]) _made[wanted].reset(SDL_CreateSystemCursor(wanted));
    SDL_SetCursor(_made[wanted].get());
}

SDL_SystemCursor MouseCursor::WantedIn(SDL_Window* window) const
{
    int x = 0, y = 0;
    SDL_GetMouseState(&x, &y);
    const Vector2 pixel = _project.Get<Pointer>().PixelOf(SDL_GetWindowID(window), x, y);
    const SceneObject* control = _project.Get<KeyNavigation>().ControlAt(pixel);
    if (!control) return SDL_SYSTEM_CURSOR_ARROW;
    if (control->Find<InputField>()) return SDL_SYSTEM_CURSOR_IBEAM;
    // The dark around a dialog may be a button as well, but does not look like one.
    const auto* place = control->Find<Rectangle>();
    const bool isBackdrop = place && place->Size().Y > Canvas::LeastHeight / 2;
    return isBackdrop ? SDL_SYSTEM_CURSOR_ARROW : SDL_SYSTEM_CURSOR_HAND;
}
