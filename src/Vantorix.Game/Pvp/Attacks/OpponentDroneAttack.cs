using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The attack of an opponent's drone, which visits the player's field for a while. Only drones with one of two skins do
/// this.
/// </summary>
sealed record OpponentDroneAttack(int Number, int Skin) : MatchAttack($"drones/drone-{Number:00}")
{
    const int PlainSkin = 2;
    const int StrongSkin = 4;

    /// <summary>The code of an attack is the drone's number times this, plus the skin.</summary>
    const int CodePerDrone = 10;

    const float StartX = 1.6f;
    const float StartY = 3.6f;

    /// <summary>Encodes drone and skin as one number for the network; 0 if the drone does not attack.</summary>
    public static int Encode(int number, int skin) =>
        skin is PlainSkin or StrongSkin ? CodePerDrone * number + skin : 0;

    /// <summary>Returns null if the drone does not attack with this skin.</summary>
    public static OpponentDroneAttack? FindForDrone(int drone, int skin) => Decode(Encode(drone, skin));

    /// <summary>Returns null if the number does not stand for a drone that attacks.</summary>
    public static OpponentDroneAttack? Decode(int code)
    {
        int number = code / CodePerDrone;
        int skin = code % CodePerDrone;
        return skin is PlainSkin or StrongSkin && Templates.Exists(GetTemplate(number)) ? new(number, skin) : null;
    }

    static string GetTemplate(int drone) => $"Attacks/Drones/{drone:00}";

    public override IEnumerable<string> DescriptionKeys => ["match_attack_Visit"];

    /// <summary>The drone always fights in the same way, whatever the ship and the match are like.</summary>
    public override IEnumerator Run(bool isEvolved, bool isUnprotected)
    {
        OpponentDrone drone = Pools.Spawn<OpponentDrone>(
            GetTemplate(Number),
            new Vector2(GameRandom.RollChance(50) ? StartX : -StartX, StartY)
        );
        drone.StartAttack(Skin == StrongSkin, ShipLooks.GetPalette(Skin));
        yield return Wait.Seconds(drone.Duration);
    }
}

/// <summary>The drone itself. It arrives, fights with the weapons of its skin, and leaves again.</summary>
public sealed class OpponentDrone : Component
{
    const float ArrivalSeconds = 0.6f;
    const float ArrivalHeight = 5;

    public SpriteRenderer Picture = null!;
    public GameObject PlainWeapons = null!;
    public GameObject StrongWeapons = null!;
    public float Duration = 10;

    public void StartAttack(bool isStrong, string? palette)
    {
        Picture.Sprite = Sprite.Load(Picture.Sprite!.Name, palette);
        PlainWeapons.SetActive(false);
        StrongWeapons.SetActive(false);
        Vector2 position = Transform.Position;
        Transform.Position = position + new Vector2(0, ArrivalHeight);
        Transform
            .TweenPosition(position, ArrivalSeconds)
            .Ease(Ease.OutQuad)
            .OnComplete(() => (isStrong ? StrongWeapons : PlainWeapons).SetActive(true));
        SoundManager.Instance.PlayEffect("attack-drone");
        CallLater(Leave, Duration - ArrivalSeconds);
    }

    void Leave()
    {
        BattleEffects.Spawn("PooledOrangeBurst", Transform.Position);
        BattlePool.Despawn(Transform);
    }
}
