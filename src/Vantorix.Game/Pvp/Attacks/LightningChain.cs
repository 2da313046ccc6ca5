using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Drops charges one after another, joined by a thin line. Lightning then runs along the line from charge to charge.
/// </summary>
public sealed class LightningChain : Component
{
    const float StartDelay = 0.5f;
    const float MinPause = 0.5f;
    const float MaxPause = 1;
    const float StrikeSeconds = 0.45f;
    const float LightningRadius = 0.12f;
    const float MinChargeDistance = 2.2f;
    const int MaxTries = 8;

    /// <summary>In the order in which they fall.</summary>
    public Transform[] Charges = [];

    /// <summary>The line that leads to each charge.</summary>
    public BeamCollider[] WarningLines = [];

    /// <summary>The lightning that runs to each charge.</summary>
    public LineRenderer[] Bolts = [];

    /// <summary>Number of charges that fall. It can be smaller than the number of <see cref="Charges"/>.</summary>
    public int ChargeCount = 3;

    /// <summary>Seconds between the last charge and the lightning.</summary>
    public float StrikeDelay = 2.5f;
    public string DropSound = "";
    public string StrikeSound = "";

    protected override void OnEnable()
    {
        for (int i = 0; i < Charges.Length; i++)
            ShowChargeAndBolt(i, hasCharge: false, hasBolt: false);
        StartRoutine(DropChargesAndStrike());
    }

    void ShowChargeAndBolt(int charge, bool hasCharge, bool hasBolt)
    {
        Charges[charge].GameObject.SetActive(hasCharge);
        Bolts[charge].Enabled = hasBolt;
    }

    /// <summary>
    /// Returns where the line to a charge begins: at the previous charge, or at this object for the first.
    /// </summary>
    Vector2 GetPositionBefore(int charge) => charge == 0 ? Transform.Position : Charges[charge - 1].Position;

    IEnumerator DropChargesAndStrike()
    {
        yield return Wait.Seconds(StartDelay);
        for (int i = 0; i < ChargeCount; i++)
        {
            PlaceCharge(i);
            SoundManager.Instance.PlayEffect(DropSound, side: SoundManager.GetSide(Charges[i].Position));
            yield return Wait.Seconds(GameRandom.Range(MinPause, MaxPause));
        }
        yield return Wait.Seconds(StrikeDelay);
        for (int i = 0; i < ChargeCount; i++)
        {
            Vector2 from = GetPositionBefore(i);
            Vector2 line = Charges[i].Position - from;
            ShowChargeAndBolt(i, hasCharge: true, hasBolt: true);
            SoundManager.Instance.PlayEffect(StrikeSound, side: SoundManager.GetSide(from));
            for (float left = StrikeSeconds; left > 0; left -= Time.Delta)
            {
                DeadlyPath.KillShip(from, LightningRadius, line, line.Length());
                yield return null;
            }
            Bolts[i].Enabled = false;
        }
        BattlePool.Despawn(Transform);
    }

    /// <summary>
    /// Places the charge near the ship, but at a distance from the previous one, so that the ship fits between them.
    /// </summary>
    void PlaceCharge(int charge)
    {
        Vector2 previous = GetPositionBefore(charge);
        Vector2 position = SkinAttack.PickPointNearShip();
        for (int tries = 0; tries < MaxTries && Vector2.Distance(position, previous) < MinChargeDistance; tries++)
            position = SkinAttack.PickPointNearShip();
        Charges[charge].Position = position;
        ShowChargeAndBolt(charge, hasCharge: true, hasBolt: false);
        WarningLines[charge].Transform.Position = previous;
        WarningLines[charge].Target = Charges[charge];
        Bolts[charge].SetPoints(previous, position);
    }
}
