namespace Vantorix.Tests;

public class NameTests
{
    [Theory]
    [InlineData("Nova", true)]
    [InlineData("Cassandra", true)]
    [InlineData("Scunthorpe United", true)]
    [InlineData("N", false)]
    [InlineData("NoName", false)]
    [InlineData("Shit", false)]
    [InlineData("the sh1t pilot", false)]
    [InlineData("ОЙ СУКА", false)]
    public void Others_can_bear_to_read_a_name(string name, bool stands)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Assert.Equal(stands, UIInputName.CheckInputName(name));
    }
}
