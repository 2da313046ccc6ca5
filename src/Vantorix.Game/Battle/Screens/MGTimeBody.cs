namespace Vantorix.Game;

/// <summary>Records an object's way and plays it backwards.</summary>
[Unbuilt("time bodies")]
public partial class MGTimeBody : Component
{
    public static bool isPlayingRewind;
}
