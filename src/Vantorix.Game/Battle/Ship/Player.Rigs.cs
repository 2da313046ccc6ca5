using System.Collections;

namespace Vantorix.Game;

/// <summary>What the ship's state holds of single ships' rigs, their lasers and drones.</summary>
public partial class Player
{
    public Ship10Controller? ship10Controller;
    public Ship12Controller? ship12Controller;

    /// <summary>The two evolve guns of ship 7.</summary>
    public Transform? evolve7_gun2L, evolve7_gun2R;

    [Unbuilt("laser of ship 5")]
    public void SetLevelLaser5(bool super, bool forced) { }

    [Unbuilt("laser of ship 9")]
    public void SetLevelLaze9(bool super) { }

    [Unbuilt("laser of ship 10")]
    public void SetLevelLaze10(bool super) { }

    [Unbuilt("evolve drones of ship 3")]
    public void Evolve3SpawnDrone() { }

    [Unbuilt("evolve drones of ship 3")]
    public void Evolve3DespawnDrone(bool forced) { }

    [Unbuilt("evolve drones of ship 11")]
    public void Evolve11SpawnDrone() { }

    [Unbuilt("evolve drones of ship 11")]
    public void Evolve11DespawnDrone(bool forced) { }

    [Unbuilt("evolve drones of ships 3 and 11")]
    void RefreshEvolveDroneSkins() { }

    [Unbuilt("point defence")]
    public void ActivatePointDefence(float duration) { }

    [Unbuilt("ice column")]
    public void ActivateIceColumn() { }

    [Unbuilt("flame column")]
    public void InitFlameColumn(float damage) { }

    /// <summary>With a pilot squad and the champion item, a ship switch may start super mode.</summary>
    [Unbuilt("champion squad")]
    IEnumerator WaitExpertItemChampionSquad()
    {
        yield break;
    }
}
