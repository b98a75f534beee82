#include <gtest/gtest.h>

#include "console/tests/framework.h"

TEST(LifeCycle, OneFactoryMakesAnInterfaceForEveryQuery)
{
    Framework framework;
    const ComPtr<IUnknown> factory(MemAPI_Factory());
    const ComPtr<IUnknown> again(MemAPI_Factory());
    EXPECT_EQ(factory, again);

    const auto second = queryInterface<IMemAPI>(factory.get(), IID_IMemAPI);
    ASSERT_TRUE(second);
    EXPECT_NE(second.get(), &framework.memory());
    EXPECT_NE(dynamic_cast<EditorMemory&>(*second).rootPath(), framework.memory().rootPath());

    const auto itself = queryInterface<IMemAPI>(second.get(), IID_IMemAPI);
    EXPECT_EQ(itself, second);
}
