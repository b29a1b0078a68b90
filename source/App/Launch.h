#pragma once
#include "Engine/Base/Clock.h"
#include "Engine/Base/Vector.h"
#include <filesystem>
#include <functional>
#include <optional>
#include <string>

class Scope;
namespace Server
{
class InProcessServer;
}

// How the program is to run.
struct Launch
{
    std::function<void(Scope& project)> Begin;  // opens what is seen first
    bool OpensGame = false;                     // without a Begin: the game as a player meets it; else nothing
    std::function<bool()> HasEnded;             // what it opened is over; none: it goes on for ever
    std::string Language;                       // "fa" or "en"; empty: as the player chose
    std::filesystem::path Data;                 // empty: the player's folder, or a fresh one without a window
    Vector2 Size{720, 1280};                    // pixels
    float Notch = 0;                            // pixels that the upper edge of the screen lacks

    std::string Server;          // "host:port"; empty: the one inside the game
    std::string Account;         // the sample account that a new player begins as
    bool IsUnplugged = false;    // no server is reached
    bool IsOnlineBuild = false;  // whatever the settings say: every change waits for the server
    std::string Link;            // with which the game was opened

    Server::InProcessServer* SharedServer = nullptr;  // instead of its own, that inside another game, which ends later

    bool ReportsCrashes = false;  // takes over the signals of the whole process

    bool Headless = false;
    std::optional<UtcTime> Now;     // where the clock begins; none: the device's
    std::optional<TimeZone> Zone;   // none: the device's
    std::string Wallet;             // amounts that a new player begins with: "Level=30,Coin=50"
    std::optional<double> Seconds;  // of play; none: until it has ended
    double LeastSeconds = 1;        // of play without a window, when nothing else says how long
    std::filesystem::path Input, Picture, Pictures;
    double PicturesEvery = 1;                  // seconds
    std::function<std::string()> NextPicture;  // instead: the name of one to take after this frame, or none
};
