/*
 * Plays one online story per test case and compares the lines it collects with a file named after
 * it. Stories pairs each name with the code that plays it, Names hands only the names to the
 * theory, and the test looks the story up again by its name. The same name is thus the test case,
 * the key of the lookup and the name of the record.
 */
namespace Vantorix.Tests;

/// <summary>
/// Compares with a record what a player does and reads on an evening with others, such as in matches, clans and chats.
/// </summary>
[Trait("Category", "Recorded")]
public sealed class RecordedEveningTests : GameTest
{
    /// <summary>
    /// Names must differ, because the lookup takes the first match and would never play a second
    /// story of that name. Some come from enum values, so renaming such a value also renames its
    /// record, and a new SurvivalRaceKind gets a story by itself.
    /// </summary>
    static IEnumerable<(string Name, Action<OnlineStory> Play)> Stories =>
        [
            .. MatchStories.SearchedMatches.Select(static terms =>
                (terms.Kind.ToString(), (Action<OnlineStory>)(story => MatchStories.PlaySearchedMatch(story, terms)))
            ),
            .. Enum.GetValues<SurvivalRaceKind>()
                .Select(static kind =>
                    (kind.ToString(), (Action<OnlineStory>)(story => MatchStories.PlayRace(story, kind)))
                ),
            ("Race given up", MatchStories.GiveUpRace),
            ("Arena", MatchStories.PlayArenaRun),
            ("Friends", MatchStories.PlayWithFriend),
            ("Co-op", MatchStories.PlayTogether),
            ("Tournament", static story => CompetitionStories.PlayTwice(story, "Tournament", "Fight!")),
            ("Tournament prizes", CompetitionStories.WinTournaments),
            ("Clan boss", static story => CompetitionStories.PlayTwice(story, "ClanBoss", "Fight")),
            ("World boss", static story => CompetitionStories.PlayTwice(story, "WorldBoss", "Fight")),
            ("Boss rush", CompetitionStories.PlayBossRush),
            ("Clan battle", ClanStories.PlayBattle),
            ("Two clan battles", ClanStories.FightEmma),
            ("Clan tour", ClanStories.PlayTour),
            ("Clan career", ClanStories.MakeCareer),
            ("Clan leader", static story => story.CountQuests(() => ClanStories.LeadClan(story))),
            ("Letters", SocialStories.ExchangeLetters),
            ("Full mailbox", SocialStories.FillMailbox),
            ("Friends and strangers", SocialStories.MeetFriends),
            ("Simulated friends", SocialStories.FollowSimulatedPlayers),
            ("World chat", SocialStories.ChatWithEverybody),
            ("Lost connection", ConnectionStories.LoseConnection),
            ("Lost responses", ConnectionStories.LoseResponses),
            ("Failed requests", ConnectionStories.RepeatFailedRequests),
            ("Lost results", ConnectionStories.LoseResults),
            ("Back key", BackKeyStory.Play),
        ];

    public static TheoryData<string> Names => [.. Stories.Select(static story => story.Name)];

    [SameMathTheory]
    [MemberData(nameof(Names))]
    public void Evening_goes_as_recorded(string name)
    {
        using OnlineStory story = new();
        // Must run before the lines are read, since playing the story is what fills them.
        Stories.First(other => other.Name == name).Play(story);
        Record record = new("online/evenings");
        record.Add(name, story.Lines);
        // Passes the names of all stories, not just this one, or the records of the others would
        // count as leftovers and be deleted while recording. Add comes first because it creates
        // the folder while recording, and listing a missing folder throws.
        record.CheckLeftovers(Stories.Select(static other => other.Name));
        record.AssertUnchanged();
    }
}
