using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Companions of the world boss. At regular intervals, one of three mini-bosses plunges down on its side of the field,
/// stays there for a moment and flies back. A shadow and a lane warn the player.
/// </summary>
public sealed class BossDivers : Component
{
    const float SecondsBetweenDives = 20;
    const float WarningSeconds = 2.4f;
    const float PlungeSeconds = 1.4f;
    const float StaySeconds = 2;
    const float HiddenY = 9.8f;
    const float PlungeY = -4.2f;

    public GameObject[] Divers = [];

    /// <summary>Shows where the next diver will land.</summary>
    public GameObject Shadow = null!;

    static bool IsBossAlive => BattleManager.Instance.Boss.SharedBoss is { IsDying: false };

    protected override void Start() => StartRoutine(RunDives());

    protected override void Update()
    {
        if (!IsBossAlive)
            GameObject.SetActive(false);
    }

    IEnumerator RunDives()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenDives);
            GameObject diver = Divers[GameRandom.Range(0, Divers.Length)];
            Vector2 hidingPlace = new(diver.Transform.Position.X, HiddenY);
            Vector2 landingPlace = hidingPlace with { Y = PlungeY };

            Shadow.Transform.Position = landingPlace;
            Shadow.SetActive(true);
            PlayAtShadow("warning");
            yield return Wait.Seconds(WarningSeconds);

            diver.Transform.Position = hidingPlace;
            diver.SetActive(true);
            PlayAtShadow("boss-leap");
            diver.Transform.TweenPosition(landingPlace, PlungeSeconds).Ease(Ease.InQuad);
            yield return Wait.Seconds(PlungeSeconds);

            Shadow.SetActive(false);
            PlayAtShadow("boss-lands");
            BattleCamera.Instance?.ShakeContainer(seconds: 0.25f, distance: 0.25f);
            yield return Wait.Seconds(StaySeconds);

            diver.Transform.TweenPosition(hidingPlace, PlungeSeconds).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(PlungeSeconds);
            diver.SetActive(false);
        }
    }

    void PlayAtShadow(string sound) =>
        SoundManager.Instance.PlayEffect(sound, side: SoundManager.GetSide(Shadow.Transform.Position));
}
