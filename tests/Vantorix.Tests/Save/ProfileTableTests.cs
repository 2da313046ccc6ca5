/*
 * Applies corrections directly to ProfileTable, without a server, and checks what they leave in
 * the player's progress. Correct parses a JSON value and applies it under its short name with all
 * permissions granted. The tests cover a round trip through CreateSnapshot as well as unreadable,
 * out-of-range and derived values.
 */
using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>Tests of the short names and values with which the server corrects a player's progress.</summary>
public class ProfileTableTests : GameTest
{
    static readonly PlayerRules AllAllowed = new()
    {
        CanCorrectTickets = true,
        CanCorrectChests = true,
        CanCorrectStones = true,
        CanCorrectShips = true,
        CanCorrectDrones = true,
        CanCorrectStars = true,
        CanCorrectExpertItems = true,
        CanCorrectTalents = true,
        CanCorrectPilots = true,
        CanCorrectDailyGifts = true,
    };

    /// <summary>
    /// Also demands that the table accepts the name. A value with unreadable parts still counts as
    /// accepted.
    /// </summary>
    static void Correct(string name, string json) =>
        Assert.True(ProfileTable.ApplyCorrection(name, JsonDocument.Parse(json).RootElement, AllAllowed));

    [Fact]
    public void Everything_that_a_player_has_can_be_given_to_another()
    {
        static Dictionary<string, string> ReadAll() =>
            ProfileTable.CreateSnapshot().ToDictionary(static one => one.Name, static one => one.Value!.ToJsonString());
        ProtectedData.Set(SaveKeys.CampaignLevel, 42);
        foreach (RewardType id in Enum.GetValues<RewardType>().Where(static id => !id.ToString().StartsWith("Random")))
            Rewards.Grant(id, 2, TransactionSource.Event, "all");
        Inventory.AddBattleExperience(3, 700);
        Dictionary<string, string> all = ReadAll();

        // The snapshot has to be taken before this, because the new player starts without the
        // rewards. Comparing the complete dictionaries afterwards also reveals a correction that
        // changes a value under another name.
        TestProfile.CreatePlayer();
        foreach ((string name, string json) in all)
            Correct(name, json);
        Assert.Equal(all, ReadAll());
    }

    [Fact]
    public void Unreadable_parts_of_a_correction_are_skipped()
    {
        // Owned beforehand, so the check at the end passes only if the correction has changed
        // something despite the unknown ship 99, the bare 5 and the text in "sp".
        ProtectedData.Set(Ships.GetOwnedKey(3), 1);
        Correct("sl", """[{ "s": 99 }, 5, { "s": 3, "sp": "x", "ss": 1, "xp": -1 }]""");
        Assert.False(Ships.IsOwned(3));
    }

    [Fact]
    public void Progress_towards_a_free_gift_stays_below_its_goal()
    {
        const int Kind = 4;
        // One claim below the goal is the highest progress that can be stored. So -7 becomes 0,
        // and 99999 becomes this maximum.
        int max = DailyFreeRewards.GetNeededClaims(Kind) - 1;
        foreach ((int corrected, int expected) in new[] { (max, max), (-7, 0), (99999, max) })
        {
            Correct("vc", $$"""[{ "vt": {{Kind}}, "vw": {{corrected}} }]""");
            Assert.Equal(expected, FreeRewardCounters.GetClaimsTowardsPrize(Kind));
        }
    }

    [Fact]
    public void Vip_level_follows_the_corrected_points()
    {
        // Going from 6 to 3 shows that the level can also fall. The points are sent as a JSON
        // string.
        foreach (int level in new[] { 6, 3 })
        {
            Correct("vp", $"\"{VipStatus.GetPointsForLevel(level)}\"");
            Assert.Equal(level, VipStatus.Level);
        }
    }
}
