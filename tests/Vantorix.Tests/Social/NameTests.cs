/*
 * Checks that the name check refuses short, reserved and offensive names, yet accepts harmless
 * ones such as "Cassandra" that merely contain a rude word.
 */
namespace Vantorix.Tests;

public class NameTests : GameTest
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
    public void Name_check_refuses_short_reserved_and_offensive_names(string name, bool stands)
    {
        Assert.Equal(stands, PlayerNamePopup.ValidateName(name));
    }
}
