namespace Vantorix.Game;

/// <summary>Listens to the back key for the whole run.</summary>
[Priority(-100)]
public class BackKey : Component
{
    /// <summary>
    /// Whether another scene is loading. The back key is ignored then: a popup would cover the next scene, and the
    /// press was meant for the previous one.
    /// </summary>
    internal static bool IsSceneChanging =>
        LoadingOverlay.IsLoadingScene
        || LoadingOverlay.IsSceneHidden
        || GameObject.FindFirst<LoadingScreen>() != null
        || GameObject.FindFirst<FirstScene>() != null;

    protected override void Update()
    {
        if (!Input.WasBackReleased || IsSceneChanging)
            return;
        // Most battles have no rule of their own.
        if (!SceneBackKey.HasInstance)
            SceneBackKey.Instance.Rule = BackRule.OnlyClosePopups;
        SceneBackKey.Instance.HandleKey();
    }
}
