/*
 * Registers a scene that only prepares data and then loads the home screen. Fill first stores the
 * times of the events and then adds the progress, all measured from one reading of the trusted
 * clock. Everything is written before Home is loaded, so that screen finds the events already
 * running when it opens.
 */
namespace Vantorix.Game;

/// <summary>
/// Opens the home screen with all events running and some progress in each: --scene EventsHome. Works without a server.
/// </summary>
static class EventsRoom
{
    public static void Register() =>
        Scenes.Register(
            "EventsHome",
            static () =>
            {
                QuestsRoom.Fill();
                Fill();
                Scenes.Load("Home");
            }
        );

    static void Fill()
    {
        // Event times are Unix times in milliseconds. All of them use this one value, so each
        // event began exactly one day ago: the mini events last 7 days in total, the big one 5.
        long now = new DateTimeOffset(TrustedTime.Instance.UtcNow).ToUnixTimeMilliseconds();
        long day = (long)TimeSpan.FromDays(1).TotalMilliseconds;
        GAMESTATE.miniEventInfo =
        [
            .. Enum.GetValues<MiniEvent>()
                .Select(kind => new EventMiniInfo
                {
                    id = 1,
                    type = (int)kind,
                    enable = true,
                    beginTime = now - day,
                    endTime = now + 6 * day,
                }),
        ];
        TimeEvent.StoreInfo(
            new EventInfo
            {
                id = 1,
                beginTime = now - day,
                endTime = now + 4 * day,
                enable = true,
            }
        );
        ItemManager.AddBossMedal(1200);
        ItemManager.AddItemWeeklyQuestEvent(650);
        ItemManager.AddTicketMiniship(90, false, null, TransactionSource.Cheat);
        // Kinds 1 to 5 get 25 stones each, kinds 6 and 7 get 12.
        for (int kind = 1; kind <= 7; kind++)
            ItemManager.AddMiniEventStone(kind, kind <= 5 ? 25 : 12);
        NewbieEventManager.CompleteConsumeEnergyQuest(280);
        // Asked only after the mini events have been stored above.
        if (GiftBoxes.IsRunning)
            ItemManager.AddTotalEasterEgg(3, null, TransactionSource.Cheat);
        ItemManager.AddEventCoin(4000, EventCoinSource.EventLevel, TransactionSource.Cheat, null);
        ItemManager.AddSubEventCoin(130);
        ItemManager.AddEventCoinPVP(1740);
        ItemManager.AddOPDefeatedPvP1vs1(12);
        ItemManager.AddOPDefeatedSurvival(164);
    }
}
