namespace Vantorix.Tests;

public class DataTests
{
    [Fact]
    public void All_data_are_sound()
    {
        TestProfile.Fresh();
        GameStart.Begin(null, new Dictionary<string, string>());
        Assert.Equal([], DataCheck.Run());
        World.Reset();
    }
}
