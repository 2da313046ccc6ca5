namespace Vantorix.Game;

[Unbuilt("quests")]
public partial class NewQuestManager : Component
{
    public static NewQuestManager? instace;

    public void SetWeeklyQuestProgress(int questID, int value) { }
}
