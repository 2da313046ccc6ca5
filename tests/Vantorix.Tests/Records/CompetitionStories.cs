using System.Globalization;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// Evenings on which players fly alone and compare their results: tournaments, shared bosses and the boss rush.
/// </summary>
static class CompetitionStories
{
    public static void PlayTwice(OnlineStory story, string scene, string button)
    {
        story.CountQuests(() =>
        {
            for (int battle = 0; battle < 2; battle++)
            {
                story.Open(scene);
                story.StartBattle(button);
                story.FlyBattle();
            }
        });
        story.Open(scene);
        story.OpenLater("half an hour later", TimeSpan.FromMinutes(30), scene);
        story.OpenLater(scene);
    }

    public static void PlayBossRush(OnlineStory story)
    {
        for (int battle = 0; battle < 2; battle++)
        {
            story.Do("open", BossRushScreens.OpenLobby);
            story.Do("fly", static () => BossRushLobbyPopup.Instance.PlayButton.Click(), 5);
            story.FlyBattle();
            story.Open("Home");
        }
        story.Do("league", BossRushScreens.ShowLeague);
        story.Open("Home");
        story.Do("next week", () => story.Evening.Skip(TimeSpan.FromDays(7)));
        story.Do("open", BossRushScreens.OpenLobby);
    }

    /// <summary>Anna claims the prizes of one tournament herself, and misses the time to claim those of the next.</summary>
    public static void WinTournaments(OnlineStory story)
    {
        WinTournament(story);
        story.OpenLater("20 min later", TimeSpan.FromMinutes(20), "Tournament");
        story.OpenLater("10 min later", TimeSpan.FromMinutes(10), "Tournament");
        WinTournament(story);
        story.OpenLater("30 min later", TimeSpan.FromMinutes(30), "Tournament");
        story.Do("all tournaments", AllTimeRankingPopup.Instance.ShowTournaments);
        story.Open("Home");
    }

    /// <summary>Joins the tournament, and lets the server receive a better result than that of any other player.</summary>
    static void WinTournament(OnlineStory story)
    {
        story.Open("Tournament");
        story.Click("Fight!", 5);
        DateTime start = TournamentSchedule.GetCurrentSlot(story.Evening.Server.Clock.UtcNow).Start;
        story.Evening.Ask<ReportTournamentScoreResponse>(
            "Anna",
            new ReportTournamentScoreRequest
            {
                Date = start.ToString("yyyy'/'MM'/'dd", CultureInfo.InvariantCulture),
                StartTime = start.ToString("HH':'mm':'ss", CultureInfo.InvariantCulture),
                League = 1,
                Score = new()
                {
                    Name = "Anna",
                    Wave = 40,
                    DurationText = "18:00",
                },
            }
        );
    }
}
