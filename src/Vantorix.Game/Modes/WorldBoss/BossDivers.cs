using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Companions of the world boss. At regular intervals, one of three mini-bosses plunges down on its side of the field,
/// stays there for a moment and flies back. A shadow and a lane warn the player.
/// </summary>
public sealed class BossDivers : Component
{
    const float Pause = 20;
    const float WarningSeconds = 2.4f;
    const float PlungeSeconds = 1.4f;
    const float StaySeconds = 2;
    const float HiddenY = 9.8f;
    const float PlungeY = -4.2f;

    public GameObject[] divers = [];
    public GameObject shadow = null!;

    protected override void Start() => StartRoutine(RunDives());

    static bool IsOver =>
        GameManager.Instance.clanBossController is not { isBossDestroyed: false, isPlayingDieAnim: false };

    protected override void Update()
    {
        if (IsOver)
            GameObject.SetActive(false);
    }

    IEnumerator RunDives()
    {
        while (true)
        {
            yield return Wait.Seconds(Pause);
            GameObject diver = divers[Rng.Range(0, divers.Length)];
            float x = diver.Transform.Position.X;
            shadow.Transform.Position = new Vector2(x, PlungeY);
            shadow.SetActive(true);
            SoundManager.Instance.PlaySoundFx("warning", side: SoundManager.PanOf(shadow.Transform.Position));
            yield return Wait.Seconds(WarningSeconds);
            diver.Transform.Position = new Vector2(x, HiddenY);
            diver.SetActive(true);
            SoundManager.Instance.PlaySoundFx("boss-leap", side: SoundManager.PanOf(shadow.Transform.Position));
            diver.Transform.TweenPosition(new Vector2(x, PlungeY), PlungeSeconds).Ease(Ease.InQuad);
            yield return Wait.Seconds(PlungeSeconds);
            shadow.SetActive(false);
            SoundManager.Instance.PlaySoundFx("boss-lands", side: SoundManager.PanOf(shadow.Transform.Position));
            CameraFollow.Instance?.ShakeContainer(0.25f, 0.25f, 10, 90, false, true);
            yield return Wait.Seconds(StaySeconds);
            diver.Transform.TweenPosition(new Vector2(x, HiddenY), PlungeSeconds).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(PlungeSeconds);
            diver.SetActive(false);
        }
    }
}
