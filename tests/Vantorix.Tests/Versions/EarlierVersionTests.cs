namespace Vantorix.Tests;

/// <summary>Today's game and server open what earlier versions have stored, and understand what they send.</summary>
[NoExceptions]
[Trait("Category", "Recorded")]
public class EarlierVersionTests
{
    public static TheoryData<string> Versions => EarlierVersion.Names;

    [Theory, MemberData(nameof(Versions))]
    public void Player_still_has_everything_after_an_update(string version)
    {
        EarlierVersion files = new(version);
        using OnlineEvening evening = new(files);
        evening.Play(EarlierVersion.Player, level: 0);
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
        files.AssertNothingIsLost("player", PlayerSummary.Read());
    }
}
