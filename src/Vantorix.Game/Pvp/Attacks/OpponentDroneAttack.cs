using System.Collections;

namespace Vantorix.Game;

/// <summary>An opponent's drone that attacks for a while. Only drones with one of two skins do this.</summary>
sealed record OpponentDroneAttack(int Number, int Skin) : MatchAttack($"drones/drone-{Number:00}")
{
    const int DroneCount = 10;
    const int PlainSkin = 2;
    const int StrongSkin = 4;
    const float StartX = 1.6f;
    const float StartY = 3.6f;

    /// <summary>Encodes drone and skin as one number for the network; 0 if the drone does not attack.</summary>
    public static int Encode(int number, int skin) => skin is PlainSkin or StrongSkin ? 10 * number + skin : 0;

    public static OpponentDroneAttack? Decode(int code)
    {
        int number = code / 10;
        int skin = code % 10;
        bool isValid = number is >= 1 and <= DroneCount && skin is PlainSkin or StrongSkin;
        return isValid ? new(number, skin) : null;
    }

    public override IEnumerable<string> DescriptionKeys => ["attack_Visit"];

    public override IEnumerator Send(bool isEvolved, bool isUnrestricted)
    {
        OpponentDrone drone = Pools.Spawn<OpponentDrone>(
            $"Attacks/Drones/{Number:00}",
            new Vector2(Rng.Chance(50) ? StartX : -StartX, StartY)
        );
        drone.Begin(Skin == StrongSkin, ShipLooks.PaletteOf(Skin));
        yield return Wait.Seconds(drone.duration);
    }
}

/// <summary>Arrives, fights with the weapons of its skin, and leaves again.</summary>
public sealed class OpponentDrone : Component
{
    const float ArrivalSeconds = 0.6f;
    const float ArrivalHeight = 5;

    public SpriteRenderer look = null!;
    public GameObject plain = null!;
    public GameObject strong = null!;
    public float duration = 10;

    public void Begin(bool isStrong, string? palette)
    {
        look.Sprite = Sprite.Load(look.Sprite!.Name, palette);
        plain.SetActive(false);
        strong.SetActive(false);
        Vector2 position = Transform.Position;
        Transform.Position = position + new Vector2(0, ArrivalHeight);
        Transform
            .TweenPosition(position, ArrivalSeconds)
            .Ease(Ease.OutQuad)
            .OnComplete(() => (isStrong ? strong : plain).SetActive(true));
        SoundManager.Instance.PlaySoundFx("attack-drone");
        Invoke(Leave, duration - ArrivalSeconds);
    }

    void Leave()
    {
        BattleEffects.Spawn("EffHitBull10", Transform.Position);
        PoolUtils.Despawn(Transform);
    }
}
