namespace Vantorix.Game;

/// <summary>What each place of the event's board is paid.</summary>
public sealed class PopupDetailEventReward : SingletonPopup<PopupDetailEventReward>
{
    public TaskList list = null!;

    public void Show()
    {
        list.Fill(Enumerable.Range(1, EventStt.Places).Select(static place => new TaskEntry(
            Say("event_place_of", place), 0, 0, TaskState.Open, EventAward.Of(place), null)), isSorted: false);
        Show(null, true, null);
    }
}
