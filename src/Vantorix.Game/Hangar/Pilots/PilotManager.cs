namespace Vantorix.Game;

[Unbuilt("pilots")]
public partial class PilotManager : TSingleton<PilotManager>
{
    /// <summary>The current pilots' bonuses, by kind.</summary>
    public float[] pilotIndex = new float[32];
}
