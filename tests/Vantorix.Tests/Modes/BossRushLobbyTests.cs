/*
 * Checks the lobby and the awards popup of the boss rush by writing a made-up season into
 * ServerAnnouncements.BossRushSeason and reading back what they display. The season is static
 * state, so each test sets it before it opens its popup. The constructor makes sure that a session
 * runner exists first.
 */
namespace Vantorix.Tests;

public class BossRushLobbyTests : GameTest
{
    public BossRushLobbyTests() => SessionRunner.EnsureInstance();

    [Fact]
    public void Start_buttons_are_grey_while_a_locked_boss_is_shown()
    {
        ServerAnnouncements.BossRushSeason = new()
        {
            League = 1,
            UnlockedLevel = 1,
            EndMilliseconds = DateTimeOffset.UtcNow.AddDays(1).ToUnixTimeMilliseconds(),
        };
        BossRushLobbyPopup lobby = BossRushLobbyPopup.Instance;
        lobby.Show();
        Assert.Equal((false, false), Greys());
        // Only level 1 is unlocked, so one step forward shows a locked boss, and one step back
        // must make both buttons usable again.
        lobby.NextLevelButton.Click();
        Assert.Equal((true, true), Greys());
        lobby.PreviousLevelButton.Click();
        Assert.Equal((false, false), Greys());

        (bool, bool) Greys() => (IsGrey(lobby.PlayButton), IsGrey(lobby.FreeRewardButton));
        static bool IsGrey(Button button) => button.GameObject.Get<Image>()!.Effects.Grey > 0;
    }

    /// <summary>
    /// Winners see their own award, all others the awards of the league that they are in from now on.
    /// </summary>
    [Theory, InlineData(2, 3), InlineData(7, 2)]
    public void Award_popup_shows_the_old_league_to_winners_and_the_new_one_to_others(int place, int league)
    {
        ServerAnnouncements.BossRushSeason = new()
        {
            Number = 2,
            League = 2,
            UnlockedLevel = 20,
            HasAwardToClaim = true,
            Award = new()
            {
                Season = 1,
                League = 3,
                Place = place,
            },
        };
        BossRushAwardsPopup.Instance.ShowLastSeason();
        // Place 2 expects the awards of league 3, in which it was won; place 7 expects those of
        // league 2.
        Assert.Equal(
            BossRushCatalog.GetAward(league, 2).Select(static prize => prize.AmountText),
            BossRushAwardsPopup.Instance.Prizes[2..4].Select(static shown => shown.AmountText.Value)
        );
    }
}
