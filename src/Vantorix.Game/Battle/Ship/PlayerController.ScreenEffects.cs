namespace Vantorix.Game;

public partial class PlayerController
{
    [Unbuilt("screen effects")]
    public void ShowScreenEffect(ScreenEffect type, float duration) { }

    [Unbuilt("screen effects")]
    public void HideScreenEffect(ScreenEffect type) { }

    [Unbuilt("screen effects")]
    public void StopAllScreenEffects() { }
}
