using System.Collections;

namespace Vantorix.Game;

/// <summary>Moves an enemy to random places in the upper half of the field, or in all of it.</summary>
public sealed class RandomRoamer : PlanetEnemyBehaviour
{
    public float SecondsAcrossField = 3;
    public float PauseSeconds;
    public bool CanUseWholeField;

    protected override void Start() => StartRoutine(Roam());

    IEnumerator Roam()
    {
        while (true)
        {
            yield return Wait.Seconds(PauseSeconds);
            float lowestY = CanUseWholeField ? -MaxY : 0;
            yield return RoamTo(PickPosition(lowestY), SecondsAcrossField);
        }
    }
}
