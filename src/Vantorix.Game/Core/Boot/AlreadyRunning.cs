namespace Vantorix.Game;

/// <summary>
/// The scene that a second window of the same player shows. It can only quit, because two windows would overwrite each
/// other's progress.
/// </summary>
public static class AlreadyRunning
{
    public const string Scene = "AlreadyRunning";

    public static void Register() =>
        Scenes.Register(
            Scene,
            static () =>
            {
                GameObject back = new("Back");
                back.Add<SpriteRenderer>().Sprite = Sprite.Load("ui/loading-back");
                ConfirmPopup.Instance.Show(Localize("start_already_running"), null, World.Quit);
            }
        );
}
