using System.Globalization;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Evenings with tournaments.</summary>
static class TournamentStories
{
    /// <summary>Anna claims the prizes of one tournament herself, and misses the time to claim those of the next.</summary>
    public static void WinTwice(OnlineStory story)
    {
        Win(story);
        story.OpenLater("20 min later", TimeSpan.FromMinutes(20), "Tournament");
        story.OpenLater("10 min later", TimeSpan.FromMinutes(10), "Tournament");
        Win(story);
        story.OpenLater("30 min later", TimeSpan.FromMinutes(30), "Tournament");
        story.Do("all tournaments", AllTimeRankingPopup.Instance.ShowTournaments);
        story.Open("Home");
    }

    /// <summary>Joins the tournament, and lets the server receive a better result than that of any other player.</summary>
    static void Win(OnlineStory story)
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
