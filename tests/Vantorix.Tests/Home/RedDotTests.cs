/*
 * Checks when an entry of the home screen shows a red dot, which depends on how the present number
 * of waiting things compares with the number last seen. Most tests bring a profile to a campaign
 * level, mark an entry as seen, change the game state and evaluate the dot again. Evaluating can
 * itself change what is remembered, so the order of the assertions matters. The mail test also
 * runs a server, because unread mail is known only after an answer.
 */
using System.Collections;

namespace Vantorix.Tests;

public class RedDotTests : HomeTest
{
    [Fact]
    public void Red_dot_of_a_visited_place_returns_only_when_something_is_added_there()
    {
        int waiting = 2;
        // Captures the variable, not its value, so each call evaluates the count set last.
        bool HasRedDot() => SeenNews.UpdateRedDot("Place", waiting);
        Assert.True(HasRedDot());
        SeenNews.MarkSeen("Place", waiting);
        Assert.False(HasRedDot());
        waiting = 3;
        Assert.True(HasRedDot());
        waiting = 0;
        // This evaluation also has an effect: 1 is less than the 2 seen before, yet it counts as
        // new below, so the remembered count must have fallen to 0 here.
        Assert.False(HasRedDot());
        waiting = 1;
        Assert.True(HasRedDot());
        SeenNews.MarkSeen("Place", waiting);
        Assert.False(HasRedDot());
        SaveData.SetLoginId("who has signed in since");
        // The same count of 1 was seen a moment ago, but under another login id, so what was seen
        // is kept per login.
        Assert.True(HasRedDot());
    }

    [Fact]
    public void New_reward_causes_a_red_dot_even_if_older_ones_are_still_unclaimed()
    {
        BeginAt(60);
        (HomeEntry Way, Action<int> Earn)[] places =
        [
            (
                HomeEntries.SevenDays,
                static step =>
                    MilestoneRewards.AddQuestProgress(
                        step == 0 ? SevenDaysQuestKind.LogIn : SevenDaysQuestKind.FlyCampaign,
                        9
                    )
            ),
            (HomeEntries.Missions, static step => MissionTrack.AddProgress((MissionTrackKind)step, 1000)),
            (
                HomeEntries.Events,
                static step =>
                {
                    // The two steps use different sources of rewards, as both feed the same entry.
                    if (step == 0)
                        UniverseXManager.Instance.SetHighestWave(UniverseXWaves.WaveCount, chapterNumber: 1);
                    else
                        ProtectedData.Set(SaveKeys.ClearedCampaignTabBought + 0, 1);
                }
            ),
            (
                HomeEntries.Universe,
                static step => UniverseXManager.Instance.SetHighestWave(UniverseXWaves.WaveCount, step + 1)
            ),
        ];
        foreach ((HomeEntry entry, Action<int> earn) in places)
        {
            // Step 0 earns the older reward, which is seen but never claimed. Step 1 must then
            // bring the dot back by itself. For the universe entry, chapter 1 was already filled
            // by the events entry, so chapter 2 is what is new.
            earn(0);
            entry.MarkSeen();
            Assert.False(entry.HasRedDot, entry.Name);
            earn(1);
            Assert.True(entry.HasRedDot, entry.Name);
        }
    }

    /// <summary>
    /// Whatever is added later on the same day is new, even if it is less than what the player found there.
    /// </summary>
    [Fact]
    public void New_rewards_cause_a_red_dot_after_the_game_was_closed_in_the_scene_where_all_were_taken()
    {
        BeginAt(60);
        Scenes.Load(HomeEntries.Clan.Scene);
        World.RunFrame();
        SeenNews.MarkSeen(HomeEntries.Clan.Name, 3);
        World.Quit();
        // 1 is less than the 3 seen before, so the dot appears only if quitting inside the scene
        // lowered the remembered count.
        Assert.True(SeenNews.UpdateRedDot(HomeEntries.Clan.Name, 1));
    }

    [Fact]
    public void Evaluating_the_entries_in_advance_does_not_change_what_counts_as_seen()
    {
        BeginAt(9);
        SeenNews.MarkSeen(HomeEntries.DailyGift.Name, 1);
        HomeScreen.GiftDay = 0;
        // An iterator does its work only while it is advanced, so the loop runs it to the end. If
        // it stored a count of 0 on the way, the 1 seen before would count as new below.
        for (IEnumerator ahead = HomeEntries.WarmUp(); ahead.MoveNext(); ) { }
        Assert.False(SeenNews.UpdateRedDot(HomeEntries.DailyGift.Name, 1));
    }

    /// <summary>After a start, there seems to be no mail until the server has answered.</summary>
    [Fact]
    public void Mail_that_the_player_has_seen_causes_no_red_dot_after_a_restart()
    {
        using TestServer server = new();
        void Begin()
        {
            World.Reset();
            SaveData.OpenWithoutBoot();
            server.Connect();
        }
        void Hear()
        {
            MailAndClanNews.Request();
            TestServer.RunUntil(static () => UnreadMail.Count > 0);
        }
        Begin();
        server.RunInTurn<Vantorix.Server.MailService>(static post =>
            post.Deliver(CurrentPlayer.PlayerId, new() { Title = "Hello" })
        );
        Hear();
        Assert.True(HomeEntries.Mail.HasRedDot);
        HomeEntries.Mail.MarkSeen();
        Begin();
        // Evaluated on purpose before the mail is known. The count is 0 at this moment, and if
        // that were remembered as seen, the old mail would cause a dot after the next answer.
        Assert.False(HomeEntries.Mail.HasRedDot);
        Hear();
        Assert.False(HomeEntries.Mail.HasRedDot);
    }

    [Fact]
    public void Unread_mail_keeps_its_priority_after_a_visit_and_new_mail_causes_a_red_dot()
    {
        BeginAt(25);
        UnreadMail.SetCounts(0, 1);
        HomeEntries.Mail.MarkSeen();
        // A visit removes the dot but not the urgency, which follows the unread mail.
        Assert.Equal((false, 1), (HomeEntries.Mail.HasRedDot, HomeEntries.Mail.Urgency));
        UnreadMail.SetCounts(1, 1);
        Assert.True(HomeEntries.Mail.HasRedDot);
    }

    /// <summary>The player cannot enter the arena again before claiming it.</summary>
    [Fact]
    public void Unclaimed_reward_of_a_finished_arena_run_causes_a_red_dot_on_the_home_screen()
    {
        BeginAt(30);
        MatchRecords.MarkPlayed();
        ArenaRun.StartWithState(wins: 3, hearts: 1);
        HomeEntries.Versus.MarkSeen();
        Assert.False(HomeEntries.Versus.HasRedDot);
        // With no hearts left the run is over and its three wins can be claimed, which is news
        // although the entry was visited during the run.
        ArenaRun.StartWithState(wins: 3, hearts: 0);
        Assert.True(HomeEntries.Versus.HasRedDot);
        Assert.NotNull(ArenaRun.EndAndClaim());
        // Nothing was marked as seen since the dot appeared, so claiming alone removes it.
        Assert.False(HomeEntries.Versus.HasRedDot);
    }

    [Fact]
    public void Talents_have_a_red_dot_while_player_level_and_gold_allow_an_upgrade()
    {
        BeginAt(20);
        ProtectedData.Set(SaveKeys.Gold, 0);
        Assert.False(HomeEntries.Talents.HasRedDot);
        ProtectedData.Set(SaveKeys.Gold, 1_000_000);
        Assert.True(HomeEntries.Talents.HasRedDot);
        // Ends when as many levels are trained as the profile has, after which the level forbids
        // another upgrade. It relies on each call raising the count.
        while (TalentLevels.CountTrainedLevels() < Inventory.GetProfileLevel())
            TalentScreen.AddTalentLevel(TalentId.SuperTime, "token");
        Assert.False(HomeEntries.Talents.HasRedDot);
    }

    [Fact]
    public void Offers_have_a_red_dot_for_a_gift_after_a_purchase_but_not_for_the_daily_free_pack()
    {
        BeginAt(20);
        Assert.Equal((true, false), (ZorvaneShop.HasFreePack, HomeEntries.OffersNow.HasRedDot));
        TestStore.Buy("crystal3");
        Assert.True(HomeEntries.OffersNow.HasRedDot);
        HomeEntries.OffersNow.MarkSeen();
        Assert.False(HomeEntries.OffersNow.HasRedDot);
    }

    [Fact]
    public void Reward_for_creating_an_account_has_a_red_dot_only_until_the_player_has_seen_it()
    {
        BeginAt(12);
        Assert.True(HomeEntries.SignIn.HasRedDot);
        HomeEntries.SignIn.Open();
        // The day changes after the visit to show that having seen the reward lasts longer than a
        // day.
        GoToNextDay();
        Assert.False(HomeEntries.SignIn.HasRedDot);
    }
}
