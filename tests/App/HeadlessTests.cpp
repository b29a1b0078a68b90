#include "App/Headless.h"
#include "App/Script.h"
#include "Engine/Data/Files.h"
#include <gtest/gtest.h>

namespace
{
const Path Folder = "build/headless-tests";

std::string FaultOf(const std::string& text)
{
    Files files(Folder, Folder);
    files.Write(Folder / "input", text);
    try
    {
        const Script script(Folder / "input", {720, 1280});
    }
    catch (const std::exception& error)
    {
        return std::string(error.what()).substr((Folder / "input").string().size());
    }
    return "";
}
}  // namespace

TEST(HeadlessTests, ReadsTouches)
{
    EXPECT_EQ(
        FaultOf(
            "# a comment\n\n0.5 tap 10 20\n1 drag 1 2 3 4\n2 down 1 1\n2.5 move 2 2\n3 up\n4 back\n5 type \xd8\xb3 x"),
        "");
    EXPECT_EQ(FaultOf("1 tap 10"), ", line 1: tap needs a place");
    EXPECT_EQ(FaultOf("1 back\nsoon tap 1 1"), ", line 2: a time and what happens are needed");
    EXPECT_EQ(FaultOf("1 jump 4"), ", line 1: nobody knows how to jump");
}
