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
    const float Radius = 0.12f;
    const float MinDistance = 2.2f;
    const int MaxTries = 8;

    /// <summary>In the order in which they fall. Each has the warning line that leads to it.</summary>
    public Transform[] charges = [];
    public MGBoxCol2DLine[] lines = [];
    public LineRenderer[] bolts = [];

    /// <summary>Number of charges that fall.</summary>
    public int chargeCount = 3;

    /// <summary>Seconds between the last charge and the lightning.</summary>
    public float strikeDelay = 2.5f;
    public string dropSound = "";
    public string strikes = "";

    protected override void OnEnable()
    {
        for (int i = 0; i < charges.Length; i++)
            Show(i, isThere: false, burns: false);
        StartRoutine(Fight());
    }

    void Show(int charge, bool isThere, bool burns)
    {
        charges[charge].GameObject.SetActive(isThere);
        bolts[charge].Enabled = burns;
    }

    Vector2 PositionBefore(int charge) => charge == 0 ? Transform.Position : charges[charge - 1].Position;

    IEnumerator Fight()
    {
        yield return Wait.Seconds(StartDelay);
        for (int i = 0; i < chargeCount; i++)
        {
            Place(i);
            SoundManager.Instance.PlaySoundFx(dropSound, side: SoundManager.PanOf(charges[i].Position));
            yield return Wait.Seconds(Rng.Range(MinPause, MaxPause));
        }
        yield return Wait.Seconds(strikeDelay);
        for (int i = 0; i < chargeCount; i++)
        {
            Vector2 from = PositionBefore(i);
            Vector2 line = charges[i].Position - from;
            Show(i, isThere: true, burns: true);
            SoundManager.Instance.PlaySoundFx(strikes, side: SoundManager.PanOf(from));
            for (float left = StrikeSeconds; left > 0; left -= Time.Delta)
            {
                GameManager.CircleCastKillPlayer(from, Radius, line, line.Length());
                yield return null;
            }
            bolts[i].Enabled = false;
        }
        PoolUtils.Despawn(Transform);
    }

    /// <summary>
    /// Places the charge near the ship, but at a distance from the previous one, so that the ship fits between them.
    /// </summary>
    void Place(int charge)
    {
        Vector2 position = SkinAttack.NearShip();
        for (
            int tries = MaxTries;
            tries > 0 && Vector2.Distance(position, PositionBefore(charge)) < MinDistance;
            tries--
        )
            position = SkinAttack.NearShip();
        charges[charge].Position = position;
        Show(charge, isThere: true, burns: false);
        lines[charge].Transform.Position = PositionBefore(charge);
        lines[charge].target = charges[charge];
        bolts[charge].SetPoints(PositionBefore(charge), position);
    }
}
