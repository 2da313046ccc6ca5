namespace Vantorix.Game;

/// <summary>
/// A drifting survivor, who is rescued and leaves a reward if the ship stays close for five seconds in total.
/// </summary>
public class EscapePod : Component
{
    const float RescueSeconds = 5;
    const float Bottom = -8;

    /// <summary>The light around the survivor while the ship is near.</summary>
    public GameObject RescueLight = null!;
    public GameObject ProgressBar = null!;
    public Transform ProgressBarFill = null!;

    /// <summary>Seconds that the ship has been near.</summary>
    public float SecondsNearShip;
    public float SinkSpeed = 0.6f;
    public float RescueRange = 1.4f;
    public int RewardCoinCount = 6;
    public bool IsShipNear;

    protected override void OnEnable()
    {
        SecondsNearShip = 0;
        IsShipNear = false;
        RescueLight.SetActive(false);
        ProgressBar.SetActive(false);
        FirstTimeHint.Show("KnowsRescue", "battle_escape_pod_hint");
    }

    protected override void Update()
    {
        if (BattleManager.IsReviveOffered)
            return;
        Transform.Position -= new Vector2(0, SinkSpeed * Time.Delta);
        if (Transform.Position.Y < Bottom)
        {
            GameObject.Destroy();
            return;
        }
        // The distance is more reliable than contacts, because the ship's shields and other colliders come and go.
        SetShipNear(TheShip.Transform is { } ship && Vector2.Distance(ship.Position, Transform.Position) < RescueRange);
        if (!IsShipNear)
            return;
        SecondsNearShip += Time.Delta;
        ProgressBarFill.LocalScale = new Vector2(Math.Min(1, SecondsNearShip / RescueSeconds), 1);
        if (SecondsNearShip >= RescueSeconds)
            CompleteRescue();
    }

    void SetShipNear(bool isNear)
    {
        if (isNear == IsShipNear)
            return;
        IsShipNear = isNear;
        RescueLight.SetActive(isNear);
        // Stays visible when the ship leaves, because the progress is not lost.
        ProgressBar.SetActive(true);
    }

    /// <summary>Ends the rescue and drops its reward.</summary>
    void CompleteRescue()
    {
        Vector2 position = Transform.Position;
        BattleManager.Instance.Mode.DropPowerUp(position);
        for (int i = 0; i < RewardCoinCount; i++)
            Pools.Spawn("GoldDrop", position);
        TheShip.Player?.PlayPickupEffect();
        SoundManager.Instance.PlayEffect("reward");
        GameObject.Destroy();
    }
}
