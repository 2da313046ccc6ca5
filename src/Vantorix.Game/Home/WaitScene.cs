namespace Vantorix.Game;

/// <summary>Switches scenes behind a loading overlay.</summary>
[Unbuilt("the loading overlay: scenes change at once")]
public partial class WaitScene : Singleton<WaitScene>
{
    public static void LoadScene(string nameScene) => Scenes.Load(Built(nameScene));

    /// <summary>Until a scene is built, the home screen stands in for it.</summary>
    public static string Built(string scene) => Scenes.Exists(scene) ? scene : "Home";

    public static void ShowLoading() { }

    public static void HideLoading() { }
}
