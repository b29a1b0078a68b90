#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Image.h"

class Random;

struct WitchYouSawRound
{
    int ImageCount = 3;     // different pictures that the round draws from
    int ShowingTime = 3;    // seconds
    int Reward = 1;         // for the right answer that leads into this round
    bool DidntSaw = false;  // asks who was not there

    void Fields(FieldList& f) { f.FIELDS(ImageCount, ShowingTime, Reward, DidntSaw); }
};

// The pictures of one round, as indexes of the sprites.
struct WitchYouSawDeal
{
    std::vector<int> Shown, Answers;
    int CorrectAnswer = 0;  // of the answers
};

struct WitchYouSawData
{
    std::vector<PictureRef> Sprites;
    std::vector<WitchYouSawRound> Rounds;

    WitchYouSawRound Round(int index) const;  // also past the last one

    // One answer was shown and the others were not; with didntSaw the other way round.
    WitchYouSawDeal Deal(Random& random, int imageCount, int slots, int answers, bool didntSaw) const;

    void Fields(FieldList& f) { f.FIELDS(Sprites, Rounds); }
};
