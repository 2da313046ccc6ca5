using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>What the ship's state holds of single ships' rigs, their lasers and drones.</summary>
public partial class Player
{
    public Ship10Controller? ship10Controller;

    /// <summary>Where drones and blades fly beside the ship, the nearest first.</summary>
    public Transform[] minishipTargetLeft = [], minishipTargetRight = [];

    public Vector2 DronePoint(bool isLeft) => (isLeft ? minishipTargetLeft : minishipTargetRight) is [var nearest, ..] ? nearest.Position : Transform.Position;

    /// <summary>The two evolve guns of ship 7.</summary>
    public Transform? evolve7_gun2L, evolve7_gun2R;

    public void ActivatePointDefence(float duration) => MGPointDefence.Activate(Transform, duration);

    public void ActivateIceColumn() => MGIceColumn.Activate(Transform.Position.X);

    /// <summary>With a pilot squad and the champion item, a ship switch may start super mode.</summary>
    static IEnumerator WaitExpertItemChampionSquad()
    {
        yield return Wait.Seconds(2);
        if (Rng.Range(0f, 100) >= Inventory.GetValueNewExpertItem(ExpertItemId.ChampionSquad))
            yield break;
        Instance.SuperPower(5);
        GameManager.Instance.PlayEIPopUpEffect(Instance.Transform.Position, ExpertItemId.ChampionSquad, 0.8f, null);
    }
}
