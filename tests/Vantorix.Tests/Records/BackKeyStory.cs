/*
 * Opens one place after another as a player would, and leaves each with the back key. Plain
 * screens need one press, while windows and rooms that were opened on top of others need three or
 * four. At the end, the recorded lines are filtered, so steps added after the filter would keep
 * all their text.
 */
namespace Vantorix.Tests;

/// <summary>An evening on which a player leaves all places with the back key.</summary>
static class BackKeyStory
{
    /// <summary>
    /// Each scene here is opened directly and must be left by a single press.
    /// </summary>
    static readonly string[] Screens =
    [
        "Clan",
        "ClanBoss",
        "ClanTour",
        "WorldBoss",
        "Tournament",
        "LeaderboardList",
        "HallOfFame",
        MatchHub.Scene,
        "MatchRanking",
        "Arena",
    ];

    public static void Play(OnlineStory story)
    {
        foreach (string scene in Screens)
        {
            story.Open(scene);
            story.GoBack();
        }
        story.Open("Home");
        story.Do("friends", static () => ChatPopup.Show(ChatTab.Friends));
        story.Click("Write");
        story.Click("Avatar");
        GoBack(4);
        story.Do("open room", static () => MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, Stake: 1000, RoomCode: "2")));
        GoBack(3);
        story.Do("join race", static () => SurvivalRace.Join(SurvivalRaceKind.Survival30, SurvivalPrice.Free));
        GoBack(3);
        story.Do("look for a partner", CoopRoom.StartMatchmaking);
        GoBack(3);
        // Other evenings show what the player reads.
        story.Lines.RemoveAll(static line =>
            !line.StartsWith("=>", StringComparison.Ordinal) && !line.StartsWith("--", StringComparison.Ordinal)
        );

        void GoBack(int times)
        {
            for (int i = 0; i < times; i++)
                story.GoBack();
        }
    }
}
