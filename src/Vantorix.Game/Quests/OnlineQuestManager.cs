namespace Vantorix.Game;

[Unbuilt("the mission track")]
public partial class OnlineQuestManager : Component
{
    public static int GetCurrentQuest(int typeQuest) => 0;

    public static void SetProgress(int typeQuest, int progress) { }

    public static void SetSkinCanClaim(int skin) { }
}
