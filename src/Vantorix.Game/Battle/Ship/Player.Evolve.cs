/*
 * Holds the ship's evolve timers and the calls that queue, start and end the evolved form. Start
 * calls QueueEvolve(false) only after the starting ship is settled.
 */
namespace Vantorix.Game;

public partial class Player
{
    public float evolve_totalActiveTime;

    /// <summary>Above 0 while the evolved form fights.</summary>
    public float evolve_currentActiveTime = -1;
    /// <summary>
    /// Starts at -1, so 0 is distinct from the initial value.
    /// </summary>
    public float evolve_totalQueueTime = -1;
    public float evolve_currentQueueTime = -1;

    [Unbuilt("evolve")]
    public int evolveLevel => 0;

    [Unbuilt("evolve")]
    public void QueueEvolve(bool deactiveEvolving) { }

    [Unbuilt("evolve")]
    public void ActivateEvolve(bool forced) { }

    [Unbuilt("evolve")]
    public void DeactivateEvolve() { }

    [Unbuilt("evolve")]
    public void SetEvolveCooldownMod(float mod, int times) { }
}
