using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A link that starts the game can carry a gift code: "--gift CODE", or the whole link as the operating system passes
/// it on.
/// </summary>
public static class GiftLink
{
    const float ClaimDelaySeconds = 1;

    static string code = "";

    static GiftLink() => World.OnReset(static () => code = "");

    /// <summary>Remembers the code, which is the last part of the link.</summary>
    public static void StoreCode(string link) => code = link.TrimEnd('/').Split('/', '=')[^1];

    /// <summary>
    /// Redeems the code as soon as nothing else is open on the home screen. If the server is not available, the next
    /// visit tries again.
    /// </summary>
    public static void Claim(HomeScreen home)
    {
        if (code != "")
            home.StartRoutine(ClaimWhenIdle(home));
    }

    static IEnumerator ClaimWhenIdle(HomeScreen home)
    {
        yield return Wait.RealSeconds(ClaimDelaySeconds);
        yield return Wait.Until(() => home.IsIdle);
        string requestedCode = code;
        code = "";
        GiftCodeRequests.Redeem(
            requestedCode,
            rewards =>
            {
                if (ProfileChangeLog.IsEnabled)
                    ProfileChangeLog.Instance.LogGiftLink(requestedCode, rewards.BindingToken);
                RoutineHost.Run(ShowRewards(rewards));
            },
            reasonKey =>
            {
                ToastManager.Instance.Show(Localize(reasonKey));
                // The code may still be good, so keep it for the next visit.
                if (reasonKey == GiftCodeRequests.NoServerReason)
                    code = requestedCode;
            }
        );
    }

    /// <summary>
    /// Shows the rewards as soon as the home screen is idle. The daily gift may have opened before the server answered,
    /// or the player may have started a battle.
    /// </summary>
    internal static IEnumerator ShowRewards(RewardList rewards)
    {
        yield return Wait.Until(static () => HomeScreen.HasInstance && HomeScreen.Instance.IsReadyForPopup);
        RewardPopup.Instance.Show(rewards);
    }
}
