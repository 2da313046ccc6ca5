namespace Vantorix.Game;

/// <summary>Switches scenes behind a loading overlay.</summary>
[Unbuilt("the loading overlay: scenes change at once")]
public partial class WaitScene : Singleton<WaitScene>
{
    public static void LoadScene(string nameScene) => Scenes.Load(nameScene);

    public static void ShowLoading() { }

    public static void HideLoading() { }
}
