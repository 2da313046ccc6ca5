/*
 * Scripts evenings in which Anna plays with or against others, each as a fixed sequence of steps
 * on an OnlineStory. Opponents come from the game's own search, or the script plays Berta by
 * sending requests over her connection. A match is searched or agreed on first, then flown, then
 * left, and most evenings end with another look at the hub or the arena. The steps build on each
 * other, since a button can only be clicked on the screen that the step before has left open.
 */
namespace Vantorix.Tests;

/// <summary>Evenings with matches and races.</summary>
static class MatchStories
{
    /// <summary>
    /// Terms for PlaySearchedMatch, which plays one entry per call. Friend and cooperation matches
    /// are started differently, in PlayWithFriend and PlayTogether, because Berta has to take part
    /// in them.
    /// </summary>
    public static readonly MatchTerms[] SearchedMatches =
    [
        new(MatchKind.PvP1vs1, Stake: 1000),
        new(MatchKind.PvP1vs3),
        new(MatchKind.PvP2vs2, Stake: 2, StakeCurrency.Crystal),
        new(MatchKind.PvP1vs1Super),
        new(MatchKind.PvP1vs1Random),
        new(MatchKind.PvP1vs1Champion),
    ];

    /// <summary>
    /// Searching, flying and leaving all happen inside CountQuests. The later visit to the hub
    /// stays outside, so it is not part of what is counted.
    /// </summary>
    public static void PlaySearchedMatch(OnlineStory story, MatchTerms terms)
    {
        story.CountQuests(() =>
        {
            story.Do("search", () => MatchFlow.SearchOpponents(terms), 12);
            story.FlyMatch();
            story.LeaveMatch();
        });
        story.OpenLater(MatchHub.Scene);
    }

    /// <summary>
    /// One run spans both matches. The arena is opened again after each, because both the button
    /// for the next match and the one that ends the run are clicked there.
    /// </summary>
    public static void PlayArenaRun(OnlineStory story)
    {
        story.Open("Arena");
        story.Click("Join");
        for (int match = 0; match < 2; match++)
        {
            story.Click("Fly!", 12);
            story.FlyMatch();
            story.LeaveMatch();
            story.Open("Arena");
        }
        story.Click("End this run");
        story.Click("Yes", 5);
        story.OpenLater("Arena");
    }

    public static void PlayWithFriend(OnlineStory story)
    {
        DirectConnections.Client berta = story.Community.Friends["Berta"];
        // Berta's invitation carries the same stake of 1000 that Anna picks in hers with the
        // button "Gold 1,000".
        MatchTerms terms = new(MatchKind.PvP1vs1Friend, Stake: 1000);
        story.Do("invite Berta", static () => MatchInvitePopup.Show(new PlayerInfo("Berta", "Berta", 1)));
        story.Click("Gold 1,000");
        story.Click("Invite");
        story.Do(
            "Berta declines",
            () => berta.Send(new SocialRequest(SocialProtocol.DeclineInvitation, PartnerId: "Anna"))
        );
        story.Open(MatchHub.Scene);
        story.Do(
            "Berta invites",
            () =>
                berta.Send(
                    new SocialRequest(
                        SocialProtocol.InviteToMatch,
                        PartnerId: "Anna",
                        Detail: RoomLink.Version,
                        Terms: terms
                    )
                )
        );
        story.Do("accept", static () => SocialConnection.Instance.AcceptInvitation("Berta", "Berta"));
        // Has to follow Anna's acceptance, which is the message named here. The room code it
        // returns is kept for the end, where it is replaced in all lines so that the record is the
        // same each time. The rematch that Berta wants is what "Again!" below relies on.
        string room = story.AddRival(berta, SocialProtocol.InvitationAccepted, flightSeconds: 40, wantsRematch: true);
        story.FlyMatch();
        story.Click("Again!", 12);
        story.Do("Berta leaves", story.Rival!.Leave, 8);
        story.LeaveMatch();
        // The code is random.
        for (int i = 0; i < story.Lines.Count; i++)
            story.Lines[i] = story.Lines[i].Replace(room, "CODE");
    }

    /// <summary>Berta flies beside Anna, and then leaves.</summary>
    public static void PlayTogether(OnlineStory story)
    {
        DirectConnections.Client berta = story.Evening.Connections.ConnectAs(RoomProtocol.Path, "Berta");
        story.Do("search", CoopRoom.StartMatchmaking, 10);
        // Berta is played by single requests here, without a Rival. She searches for two seats and
        // the cooperation kind while Anna's search is already under way, and the steps below need
        // both of them in one room.
        berta.Send(
            new RoomRequest(
                RoomProtocol.Search,
                Version: RoomLink.Version,
                SeatCount: 2,
                Filters: [(int)MatchKind.Cooperation]
            )
        );
        story.Do("Berta is ready", () => berta.SetOwnValue(MatchValueKeys.Ready, true), 10);
        // Sent only once, so Berta's ship gets no further state before she leaves.
        CoopShipState ship = new(1, -2, 3, 1);
        story.Do("Berta flies", () => berta.SetOwnValue(CoopShipState.Key, ship), 10);
        story.Do("Berta leaves", () => berta.Send(new RoomRequest(RoomProtocol.Leave)), 10);
        // HasInstance is tested first, so HasEnded only matters while a battle exists. The flight
        // also stops if the battle scene is gone.
        story.Fly(static () => !BattleManager.HasInstance || BattleManager.HasEnded);
    }

    public static void PlayRace(OnlineStory story, SurvivalRaceKind kind)
    {
        story.CountQuests(() =>
        {
            story.Do("join", () => SurvivalRace.Join(kind, SurvivalPrice.Free), 30);
            // True once the race has a result, and also if there is no current race. Only a race
            // whose result is still null keeps Anna flying.
            story.Fly(static () => SurvivalRace.Current is not { Result: null });
            story.Click("Back", 5);
            story.ReadHistory();
        });
        story.OpenLater(MatchHub.Scene);
    }

    /// <summary>
    /// Answers the question about leaving both ways. After "No" the race must still be the current
    /// one, since the second request reads SurvivalRace.Current again. Only "Yes" gives it up, and
    /// the history is read after that.
    /// </summary>
    public static void GiveUpRace(OnlineStory story)
    {
        story.Do("join", static () => SurvivalRace.Join(SurvivalRaceKind.Survival30, SurvivalPrice.Free), 45);
        story.Do("leave", static () => SurvivalRace.Current!.AskToLeave());
        story.Click("No");
        story.Do("leave", static () => SurvivalRace.Current!.AskToLeave());
        story.Click("Yes", 10);
        story.Open(MatchHub.Scene);
        story.ReadHistory();
    }
}
