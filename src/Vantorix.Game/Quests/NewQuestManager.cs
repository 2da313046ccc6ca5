namespace Vantorix.Game;

[Unbuilt("quests")]
public partial class NewQuestManager : Component
{
    public static NewQuestManager? instace;

    public bool isGoSpin, isGoAchivement, isGoEndless;

    public void SetDailyQuestProgress(int questID, int value) { }

    public void SetWeeklyQuestProgress(int questID, int value) { }

    /// <summary>Points that fill the bar of the daily chests.</summary>
    public static void AddDailyPoints(int points) { }

    public static void AddWeeklyPoints(int points) { }

    public void RenewDailyQuest() { }

    public void RenewWeeklyQuest() { }
}
