namespace Vantorix.Game;

/// <summary>
/// Opens the home screen with all events running and some progress in each: --scene EventsHome. Works without a server.
/// </summary>
static class EventTestScenes
{
    public static void Register() =>
        Scenes.Register(
            "EventsHome",
            static () =>
            {
                QuestsRoom.FillQuestProgress();
                StartAllEvents();
                AddEventProgress();
                Scenes.Load("Home");
            }
        );

    /// <summary>Starts all events as if they had begun yesterday.</summary>
    static void StartAllEvents()
    {
        long now = new DateTimeOffset(TrustedTime.Instance.UtcNow).ToUnixTimeMilliseconds();
        long day = (long)TimeSpan.FromDays(1).TotalMilliseconds;
        EventRuns.MiniEventList =
        [
            .. Enum.GetValues<MiniEvent>()
                .Select(kind => new MiniEventInfo
                {
                    RunNumber = 1,
                    Kind = (int)kind,
                    IsEnabled = true,
                    StartTime = now - day,
                    EndTime = now + 6 * day,
                }),
        ];
        BigEvent.StoreInfo(
            new EventInfo
            {
                Id = 1,
                StartTime = now - day,
                EndTime = now + 4 * day,
                IsEnabled = true,
            }
        );
    }

    /// <summary>Gives the player enough of everything that events count to claim some of their rewards.</summary>
    static void AddEventProgress()
    {
        CampaignRecords.AddBossMedals(1200);
        EventCounters.AddDroneEventItems(650);
        ItemStock.AddDroneTickets(90, false, null, TransactionSource.Cheat);
        int[] stonesByKind = [25, 25, 25, 25, 25, 12, 12];
        for (int kind = 1; kind <= stonesByKind.Length; kind++)
            StoneEvent.AddFoundStones(kind, stonesByKind[kind - 1]);
        MilestoneRewards.CountSpentEnergy(280);
        if (GiftBoxes.IsRunning)
            EventCounters.AddGiftBoxes(3, null, TransactionSource.Cheat);
        EventCounters.AddCoins(4000, EventCoinSource.EventLevel, TransactionSource.Cheat, null);
        EventCounters.AddTokens(130);
        MatchRecords.AddEventCoins(1740);
        MatchRecords.AddOpponentsBeatenIn1vs1(12);
        MatchRecords.AddOpponentsBeatenInSurvival(164);
    }
}
