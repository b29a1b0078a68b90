#pragma once
#include <SDL_mouse.h>
#include <array>
#include <memory>

class Scope;

// Shows what a click would do: a hand over buttons and switches, a beam over fields.
class MouseCursor
{
public:
    explicit MouseCursor(Scope& project) : _project(project) {}
    void Update();  // once a frame

private:
    struct Free
    {
        void operator()(SDL_Cursor* cursor) const { SDL_FreeCursor(cursor); }
    };
    SDL_SystemCursor WantedIn(SDL_Window* window) const;

    Scope& _project;
    std::array<std::unique_ptr<SDL_Cursor, Free>, SDL_NUM_SYSTEM_CURSORS> _made;
    SDL_SystemCursor _shown = SDL_SYSTEM_CURSOR_ARROW;
};
