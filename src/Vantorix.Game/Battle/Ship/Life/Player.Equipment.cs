using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Lasers, drones and other equipment of individual ships.</summary>
public partial class Player
{
    public Ship10Controller? ship10Controller;

    /// <summary>Positions beside the ship for drones and blades, nearest first.</summary>
    public Transform[] minishipTargetLeft = [];
    public Transform[] minishipTargetRight = [];

    public Vector2 DronePoint(bool isLeft) =>
        (isLeft ? minishipTargetLeft : minishipTargetRight) is [var nearest, ..]
            ? nearest.Position
            : Transform.Position;

    /// <summary>The two guns of ship 7's evolved form.</summary>
    public Transform? evolve7_gun2L;
    public Transform? evolve7_gun2R;

    public void ActivatePointDefence(float duration) => MGPointDefence.Activate(Transform, duration);

    public void ActivateIceColumn() => MGIceColumn.Activate(Transform.Position.X);

    /// <summary>
    /// The Champion Squad expert item may start super mode after a ship switch, if a pilot squad is active.
    /// </summary>
    static IEnumerator WaitExpertItemChampionSquad()
    {
        yield return Wait.Seconds(2);
        if (Rng.Range(0f, 100) >= Inventory.GetValueNewExpertItem(ExpertItemId.ChampionSquad))
            yield break;
        Instance.SuperPower(5);
        GameManager.Instance.PlayEIPopUpEffect(Instance.Transform.Position, ExpertItemId.ChampionSquad, 0.8f, null);
    }
}
