#include "Engine/Base/Cancel.h"
#include "Engine/Base/Log.h"
#include <gtest/gtest.h>

TEST(Cancel, RunsLinksInOrderWhateverTheyDo)
{
    LogWatch log;
    std::string order;
    CancelSource parent, other, child(parent.Token(), other.Token());
    CancelLink first(child.Token(), [&] {
        order += "1";
        throw std::runtime_error("x");
    });
    std::unique_ptr<CancelLink> second;
    second = std::make_unique<CancelLink>(child.Token(), [&] {
        order += "2";
        second.reset();
    });
    CancelLink late;
    CancelLink third(child.Token(), [&] {
        order += "3";
        late.Start(child.Token(), [&] { order += " late"; });
    });
    other.Cancel();
    other.Cancel();
    child.Cancel();
    EXPECT_EQ(order, "123 late");
    EXPECT_TRUE(child.IsCancelled() && !parent.IsCancelled());
    EXPECT_EQ(log.Faults(), "cancelling: std::runtime_error: x\n");
}

TEST(Cancel, OutlivesItsSource)
{
    auto source = std::make_unique<CancelSource>();
    CancelToken open = source->Token();
    CancelSource child(open);
    CancelLink link(open, [] { FAIL(); });
    source.reset();  // cancels nothing, leaves nothing behind
    EXPECT_FALSE(open.IsCancelled() || child.IsCancelled());

    source = std::make_unique<CancelSource>();
    CancelToken ended = source->Token();
    CancelLink destroys(ended, [&] { source.reset(); });
    source->Cancel();
    EXPECT_TRUE(ended.IsCancelled() && CancelSource(ended).IsCancelled());
    EXPECT_THROW(ended.ThrowIfCancelled(), Cancelled);
    EXPECT_TRUE(!CancelToken().CanBeCancelled() && CancelToken::Cancelled().IsCancelled());
}
