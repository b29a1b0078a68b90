#pragma once
enum class GameStates : int {
    None = 0,
    Level = 1,
    Menu = 2,
    Match = 4,
    BoosterLaunch = 8,
    LevelStarting = 16,
    LevelEnding = 32,
    LevelReplaying = 64,
    MiniGame = 128,
};

// What the game is doing, for whoever must know. Raising a flag twice is the same as once.
class StateManager
{
public:
    GameStates CurrentState() const { return _currentState; }
    bool Is(GameStates state) const { return (int(_currentState) & int(state)) != 0; }
    void SetGameState(GameStates newState) { _currentState = GameStates(int(_currentState) | int(newState)); }
    void EndGameState(GameStates states) { _currentState = GameStates(int(_currentState) & ~int(states)); }

private:
    GameStates _currentState{};
};

// A state of the game, for as long as this lives.
class InState
{
public:
    InState(StateManager* states, GameStates state) : _states(states), _state(state)
    {
        if (_states) _states->SetGameState(_state);
    }
    ~InState()
    {
        if (_states) _states->EndGameState(_state);
    }
    InState(const InState&) = delete;

private:
    StateManager* _states;  // none: nobody asks
    GameStates _state;
};
