namespace Vantorix.Game;

[Unbuilt("the convoy mini-game")]
public class MGMinigame_ConvoyDefense : Component
{
    public static MGMinigame_ConvoyDefense? instance;

    /// <summary>A lost ally gets a little of its health back.</summary>
    public void OnPlayerRevived() { }
}
