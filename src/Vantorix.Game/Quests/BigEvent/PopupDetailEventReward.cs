/*
 * Fills a list with one entry per rank, from 1 to EventStt.Places, each with its award from
 * EventAward.Of, and then shows the popup.
 */
namespace Vantorix.Game;

/// <summary>Lists the award for each rank on the event leaderboard.</summary>
public sealed class PopupDetailEventReward : SingletonPopup<PopupDetailEventReward>
{
    public TaskList list = null!;

    public void Show()
    {
        // The entries are made anew on each call, in ascending order of rank.
        list.Fill(
            Enumerable
                .Range(1, EventStt.Places)
                .Select(static place => new TaskEntry(
                    Localize("event_place_of", place),
                    0,
                    0,
                    TaskState.Open,
                    EventAward.Of(place),
                    null
                )),
            isSorted: false
        );
        ShowOnTop();
    }
}
