#pragma once
#include "App/Tour/Tour.h"
#include "Engine/Scene/SceneTree.h"
#include <fstream>
#include <gtest/gtest.h>

// A whole game that a test plays with the steps of a tour, and looks into between them.
class TourPlayer : public Tour
{
public:
    explicit TourPlayer(const std::string& options) : Tour({.Size = {180, 320}})
    {
        Log::Off();
        Does("start " + options + "\nhome");
    }
    ~TourPlayer()
    {
        for (const LogLine& line : Logged()) EXPECT_NE(line.Level, LogLevel::Error) << line.Text;
    }

    // One step a line; throws with the step that fails.
    void Does(const std::string& steps)
    {
        const TemporaryFolder folder;
        std::ofstream(folder.Path() / "steps.txt") << steps;
        for (const TourLine& line : ReadTourFile(folder.Path() / "steps.txt"))
        {
            try
            {
                Do(line.Words);
            }
            catch (const std::exception& error)
            {
                throw std::runtime_error(line.Text + ": " + error.what());
            }
        }
    }
    template <class T> T& Find() { return *Get<SceneTree>().First<T>(); }
};
