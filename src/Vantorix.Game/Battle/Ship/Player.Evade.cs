/*
 * Holds the ship's evade and chrono flags; Start calls StopEvade after its last ship change.
 */
namespace Vantorix.Game;

public partial class Player
{
    public bool isEvading;
    public bool isChronoProtected { get; set; }
    public bool isReleasingChrono;

    [Unbuilt("evade")]
    public void Evade(float dur, bool showText) { }

    [Unbuilt("evade")]
    public void StopEvade() { }
}
