namespace Vantorix.Game;

/// <summary>
/// A carrier that has lost its convoy game and its temper: it turns towards the ship, its jets are quicker and more brittle, and it
/// has opened its eyes, which can be shot out.
/// </summary>
public class MGBossCoronaP1 : Component
{
    public BossMinimove? miniMove;
    public GameObject? hpBar;
    public MGJetSpawner? spawner;
    public MGBaseModule[] eyes = [];
    public float hpMultEye = 0.85f, hpMultMinion = 0.9f, snapTurnMult = 2, normalTurnMult = 2;

    protected override void OnEnable()
    {
        if (miniMove != null)
            miniMove.Enabled = true;
        hpBar?.SetActive(true);
        MGMinigame_ConvoyDefense.instance?.GameObject.SetActive(false);
        if (spawner != null)
            Hasten(spawner);
        Array.ForEach(eyes, Weaken);
    }

    void Hasten(MGJetSpawner jets)
    {
        (jets.maxHp, jets.bossShare) = (jets.maxHp * hpMultMinion, jets.bossShare * hpMultMinion);
        (jets.snapTurnRate, jets.normalTurnRate) = (jets.snapTurnRate * snapTurnMult, jets.normalTurnRate * normalTurnMult);
    }

    /// <summary>What an eye loses so, the boss as a whole loses too.</summary>
    void Weaken(MGBaseModule eye)
    {
        float full = eye.maxHp * hpMultEye;
        eye.parentModule?.ChangeHpByChild(full - eye.hp);
        eye.maxHp = eye.hp = full;
    }
}
