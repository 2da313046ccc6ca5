/*
 * Checks the log of a player's changes from the moment an action writes an entry until the server
 * has stored it. Tests of the transfer connect the server, log something, and wait in Upload until
 * nothing is pending. Tests of the contents need no connection: GetLogged runs an action and
 * returns the entries that it added to RecentChanges. These are then matched by kind and by
 * fragments of their JSON details.
 */
using System.Text.Json;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Support must find in the log how a player has won or lost something.</summary>
public sealed class ProfileLogTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public ProfileLogTests() => ProtectedData.Set(SaveKeys.CampaignLevel, 5);

    public void Dispose() => server.Dispose();

    static void Upload()
    {
        ProfileChangeLog.Instance.TryUpload();
        TestServer.RunUntil(static () => ProfileChangeLog.Instance.PendingCount == 0);
    }

    /// <summary>
    /// Changes that are still unsent have to survive this, so the save is written before the
    /// restart. The frame runs first, so that work waiting for it is done before writing.
    /// </summary>
    static void QuitAndRestart()
    {
        World.RunFrame();
        SaveData.WriteBeforeQuit();
        TestProfile.Restart();
    }

    /// <summary>Returns what is logged during the action.</summary>
    static ProfileChange[] GetLogged(Action act)
    {
        // Clearing first keeps the preparations of a test out of the result. The entries are
        // copied into an array, because the list goes on changing afterwards.
        ProfileChangeLog.Instance.RecentChanges.Clear();
        act();
        return [.. ProfileChangeLog.Instance.RecentChanges];
    }

    [Fact]
    public void Changes_reach_the_server_once_and_in_order_even_after_a_restart()
    {
        // Logged before the server is connected, so this change has to wait through the restart
        // and arrive ahead of the two gift codes.
        Wallet.EarnCrystals(7, CrystalSource.Cho, "", true, "token", TransactionSource.ClanAid);
        QuitAndRestart();
        server.Connect();
        ProfileChangeLog.Instance.LogGiftCode("FIRST", "token");
        Upload();
        ProfileChangeLog.Instance.LogGiftCode("SECOND", "token");
        Upload();

        ProfileLog log = server.Find<ProfileLog>(ServerIdentity.GetDeviceId())!;
        // The numbering must continue across the restart. A change that was sent twice would
        // appear here as an additional number.
        Assert.Equal([1, 2, 3], log.Changes.Select(static change => change.SequenceNumber));
        Assert.All(
            log.Changes.Zip(["\"am\":7", "FIRST", "SECOND"]),
            static pair => Assert.Contains(pair.Second, pair.First.DetailsJson)
        );
    }

    [Fact]
    public void Server_counts_the_changes_of_each_device_separately()
    {
        // Sends change number 1 each time. The repetition from the phone is acknowledged with 1
        // like a new change but not stored again, so three requests leave two changes: one of the
        // tablet and one of the phone.
        void Send(string device)
        {
            UploadProfileChangesRequest request = new()
            {
                InstallationId = device,
                Changes = [new() { Kind = "UseGiftCode", SequenceNumber = 1 }],
            };
            Assert.Equal(1, server.Ask<UploadProfileChangesResponse>("anna", request).LastReceivedChange);
        }
        Send("tablet");
        Send("phone");
        Send("phone");
        Assert.Equal(2, server.Find<ProfileLog>("anna")!.Changes.Count);
    }

    /// <summary>The number of unsent changes on the screen then has another colour.</summary>
    [Fact]
    public void Log_cannot_be_uploaded_while_the_server_is_down()
    {
        server.Connect();
        // Without this check, the wait below could succeed at once because the upload had never
        // been possible.
        Assert.True(ProfileChangeLog.Instance.CanUpload);
        server.Stop();
        TestServer.RunUntil(static () => !ProfileChangeLog.Instance.CanUpload);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Uploaded_changes_of_earlier_runs_are_shown_only_to_developers(bool isDeveloper)
    {
        server.Connect();
        if (isDeveloper)
            DevPanel.Open();
        ProfileChangeLog.Instance.LogGiftCode("FIRST", "token");
        Upload();
        QuitAndRestart();
        // Nothing is pending after the restart, so an entry that is found below is one that the
        // server already has, not one still waiting to be sent.
        Assert.Equal(0, ProfileChangeLog.Instance.PendingCount);
        Assert.Equal(
            isDeveloper,
            ProfileChangeLog.Instance.RecentChanges.Exists(static change => change.DetailsJson.Contains("FIRST"))
        );
    }

    [Fact]
    public void Every_product_is_logged_once_with_the_ships_that_it_contains()
    {
        static int[] GetFleet() => [.. Enumerable.Range(1, GameNumbers.ShipCount).Where(Ships.IsOwned)];
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        // The filter is evaluated as the loop advances. A product whose contents have all been
        // obtained through earlier purchases is therefore skipped when its turn comes.
        foreach (Product product in ProductCatalog.All.Where(static product => !ShopContents.IsOwned(product)))
        {
            int[] before = GetFleet();
            ProfileChange[] logged = GetLogged(() => TestStore.Buy(product.Id));
            Assert.Single(
                logged,
                change => change.Kind == "IapDone" && change.DetailsJson.Contains($"\"{product.Id}\"")
            );
            // The ships that are new since the purchase need one entry each, and a product without
            // ships passes with nothing to check. The comma after the number keeps ship 1 from
            // matching the entry of ship 10.
            Assert.All(
                GetFleet().Except(before),
                ship =>
                    Assert.Single(
                        logged,
                        change => change.Kind == "UnlockShipIap" && change.DetailsJson.Contains($"\"st\":{ship},")
                    )
            );
        }
    }

    [Fact]
    public void Every_payment_is_logged_once_whatever_the_price_consists_of()
    {
        ProtectedData.Set(SaveKeys.Gold, 9000);
        foreach (
            RewardType id in new[]
            {
                RewardType.Crystal,
                RewardType.DroneTicket,
                RewardType.ShipPiece,
                RewardType.OverloadOrb,
                RewardType.EvolveStone5,
            }
        )
            Rewards.Grant(id, 9, TransactionSource.Event, null);
        // Each price uses one currency, and the player owns enough of all of them. StoneKind 5 has
        // to match the EvolveStone5 granted above, or the payment would fail.
        Price[] prices =
        [
            new(Gold: 5),
            new(Crystals: 5),
            new(Pieces: 5),
            new(Tickets: 5),
            new(Orbs: 5),
            new(Stones: 1, StoneKind: 5),
        ];
        Assert.All(
            prices,
            static price =>
            {
                // TryPay returns a token if the payment succeeds. Finding it in exactly one entry
                // ties that entry to this payment, whatever else was logged.
                string? token = null;
                ProfileChange[] logged = GetLogged(() => token = Purchase.TryPay(price, PaymentPurpose.ShipUpgrade));
                Assert.NotNull(token);
                Assert.Single(logged, change => change.DetailsJson.Contains(token));
            }
        );
    }

    [Fact]
    public void Golden_ship_is_logged_with_all_parts_that_it_has_used()
    {
        int partCount = GoldenShipStock.PartsPerShip[1];
        for (int part = 1; part <= partCount; part++)
            GoldenShipStock.AddParts(1, part, 1, TransactionSource.Event, null);
        // The parts were added before the recording starts, so the entries counted below are those
        // with -1, one for each part number that the ship has used.
        ProfileChange[] logged = GetLogged(static () => Assert.True(GoldenShipWorkshop.TryBuild(1)));
        Assert.Equal(
            partCount,
            logged.Count(static change => change.Kind == "HextechAddItem" && change.DetailsJson.Contains("\"am\":-1,"))
        );
        ProfileChange ship = Assert.Single(logged, static change => change.Kind == "HextechCraftShip");
        Assert.StartsWith(
            "ship " + GameNames.GetShipName(1),
            ChangeFormatter.Describe(ship.Kind, JsonDocument.Parse(ship.DetailsJson).RootElement)
        );
    }

    [Fact]
    public void Opened_chests_are_logged()
    {
        // Granted outside GetLogged, so that these entries do not mix with those of the opening.
        foreach (RewardType id in new[] { RewardType.GoldenChest, RewardType.GoldenKey })
            Rewards.Grant(id, 20, TransactionSource.Event, null);
        string[] kinds =
        [
            .. GetLogged(static () =>
                {
                    GoldenShipWorkshop.OpenChests();
                    Chests.OpenFree(ChestType.NormalChest);
                })
                .Select(static change => change.Kind),
        ];
        // This overload counts the entries equal to the given kind, so entries of other kinds may
        // stand beside it.
        Assert.Single(kinds, "OpenChestSS");
        Assert.Single(kinds, "OpenChest");
    }
}
