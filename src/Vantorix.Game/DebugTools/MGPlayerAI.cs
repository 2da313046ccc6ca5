namespace Vantorix.Game;

/// <summary>The bot that flies the ship by itself.</summary>
[Unbuilt("the auto-play bot")]
public partial class MGPlayerAI : Component
{
    public static MGPlayerAI? instance;

    public void OnNextWave() { }
}
