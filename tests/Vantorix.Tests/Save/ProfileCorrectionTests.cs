/*
 * Runs a correction along its whole path: an operator sends short-named totals to the test server,
 * the server holds them, and the game receives them with the response to an upload of logged
 * changes. The constructor connects the server and waits for the rule that permits corrections.
 * After that, a test calls Correct and then UploadChange, because a correction has no effect on
 * the player before an upload. Results are read from the game's own values and, in one test, from
 * the log that the server has stored.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Support corrects the totals of a player while he is playing.</summary>
public sealed class ProfileCorrectionTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public ProfileCorrectionTests()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        server.Connect();
        ChangeRules("""{ "sOW": true, "sOWShip": true }""", static rules => rules.CanServerCorrect);
        UploadChange();
    }

    public void Dispose() => server.Dispose();

    static int Crystals => Rewards.GetOwnedAmount(RewardType.Crystal);

    /// <summary>
    /// Waits by polling the current rules, so the predicate has to test something that the new JSON
    /// changes. One that already holds would return before the download has arrived.
    /// </summary>
    void ChangeRules(string json, Predicate<PlayerRules> isReceived)
    {
        server.WriteSetting("ProfileLog", json);
        ProfileChangeLog.Instance.DownloadSettings();
        TestServer.RunUntil(() => isReceived(OperatorRules.Current));
    }

    /// <summary>Uploads a change. The game receives a waiting correction with the response.</summary>
    static void UploadChange()
    {
        // The gift code is there to give the log something to send. Once nothing is pending, the
        // server has answered, and a correction has come with that answer.
        ProfileChangeLog.Instance.LogGiftCode("CODE", "token");
        ProfileChangeLog.Instance.TryUpload();
        TestServer.RunUntil(static () => ProfileChangeLog.Instance.PendingCount == 0);
    }

    /// <summary>Lets support correct the player's totals. Returns what the server answers.</summary>
    string Correct(string totals)
    {
        // A partly accepted correction still answers with 200. The names that were left out are
        // found in the text after it.
        string answer = server.SendAsOperator(
            $"{ServerEndpoints.Correction}?id={ServerIdentity.GetDeviceId()}",
            totals
        );
        Assert.StartsWith("200", answer);
        return answer;
    }

    [Fact]
    public void Correction_sets_all_totals_that_are_allowed_and_known()
    {
        // The rules of the constructor do not allow tickets, so "tk" is named in the answer and
        // stays 0. In "rs", the unusable keys "no" and "99999" must not prevent key 25 from
        // setting 3 epic chests.
        string answer = Correct(
            """{ "cr": 40, "tk": 7, "sl": [{ "s": 4, "se": 2 }], "rs": { "25": 3, "no": 1, "99999": 5 }, "xx": [] }"""
        );
        Assert.Contains("left out: tk.", answer);
        UploadChange();
        Assert.Equal((40, 2), (Crystals, BattleEquipment.EvolveStages[4]));
        Assert.Equal(
            (0, 3),
            (Rewards.GetOwnedAmount(RewardType.DroneTicket), Rewards.GetOwnedAmount(RewardType.EpicChest))
        );
    }

    [Fact]
    public void Correction_that_has_not_arrived_is_replaced_by_the_next_one()
    {
        Correct("""{ "cr": 9 }""");
        Assert.Contains("""{ "cr": 9 }""", Correct("""{ "cr": 40 }"""));
        UploadChange();
        // The first upload brings the correction, which the game logs as "Dif". The second one
        // carries that entry to the server, where a single "Dif" with 40 shows that the 9 was not
        // applied.
        UploadChange();
        Assert.Equal(40, Crystals);
        ProfileChange logged = Assert.Single(
            server.Find<ProfileLog>(ServerIdentity.GetDeviceId())!.Changes,
            static change => change.Kind == "Dif"
        );
        Assert.Contains("40", logged.DetailsJson);
    }

    [Fact]
    public void Correction_is_applied_only_once()
    {
        Correct("""{ "cr": 40 }""");
        UploadChange();
        // Granting 5 makes a repetition visible: 40 + 5 = 45, while applying the correction again
        // would return the total to 40.
        Rewards.Grant(RewardType.Crystal, 5, TransactionSource.Event, null);
        UploadChange();
        Assert.Equal(45, Crystals);
        // The server has deleted it, so it does not return with a save that does not know its number.
        SaveData.SetInt("profileCorrected", 0);
        UploadChange();
        Assert.Equal(45, Crystals);
    }

    /// <summary>A new game has no number of a last correction yet.</summary>
    [Fact]
    public void Correction_is_not_applied_to_a_new_game_but_the_next_one_is()
    {
        Correct("""{ "cr": 40 }""");
        ProfileCorrections.DiscardAll();
        UploadChange();
        UploadChange();
        Assert.Equal(0, Crystals);
        Correct("""{ "cr": 50 }""");
        UploadChange();
        Assert.Equal(50, Crystals);
    }

    /// <summary>Such a player may already have received more corrections than there were on this server.</summary>
    [Fact]
    public void Player_who_comes_from_another_server_receives_corrections()
    {
        // This server has not sent a correction yet, so 70 is ahead of its numbering. If the game
        // merely compared the numbers, it would ignore the 60.
        SaveData.SetInt("profileCorrected", 70);
        UploadChange();
        Correct("""{ "cr": 60 }""");
        UploadChange();
        Assert.Equal(60, Crystals);
    }

    [Fact]
    public void Corrected_values_can_be_stored_without_replacing_those_of_the_player()
    {
        ChangeRules("""{ "sOW": true, "sHW": false }""", static rules => !rules.ShouldReplaceLocalValues);
        string[] keys = [SaveKeys.CampaignLevel, SaveKeys.Crystals, SaveKeys.VipPoints];
        // Read before the correction arrives, to compare with later. The player's own values must
        // stay, while the server's copies become 2, 40 and 7 in the order of the keys.
        int[] own = Array.ConvertAll(keys, static key => ProtectedData.Get(key));
        Correct("""{ "c": 2, "cr": 40, "vp": 7 }""");
        UploadChange();
        Assert.Equal(own, keys.Select(static key => ProtectedData.Get(key)));
        Assert.Equal([2, 40, 7], keys.Select(ProtectedData.GetServerCopyOrOwn));
    }
}
