namespace Vantorix.Game;

[Unbuilt("the world boss's server")]
public partial class JoinBossWorld : Component
{
    public void RequestJoinBossWorld(bool user, int bossId) { }
}

[Unbuilt("the notices of the server")]
public partial class UIDialogMessage : Component
{
    public static void Show(string text) => DialogConfirm.Instance.Show(text);
}
