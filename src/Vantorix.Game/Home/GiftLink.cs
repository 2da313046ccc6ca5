using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A link that starts the game can carry a gift code: "--gift CODE", or the whole link as the operating system passes
/// it on.
/// </summary>
public static class GiftLink
{
    const float ClaimDelay = 1;

    static string code = "";

    static GiftLink() => World.OnReset(static () => code = "");

    public static void Follow(string link) => code = link.TrimEnd('/').Split('/', '=')[^1];

    /// <summary>
    /// Redeems the code as soon as nothing else is open on the home screen. If the server is not available, the next
    /// visit tries again.
    /// </summary>
    public static void Claim(HomeController home)
    {
        if (code != "")
            home.StartRoutine(ClaimWhenIdle(home));
    }

    static IEnumerator ClaimWhenIdle(HomeController home)
    {
        yield return Wait.RealSeconds(ClaimDelay);
        yield return Wait.Until(() => home.IsIdle);
        string requestedCode = code;
        code = "";
        GameRequests.mGiftCodeRequest.Request(
            requestedCode,
            rewards =>
            {
                if (UpdateProfileBehaviour.ENABLED)
                    UpdateProfileBehaviour.instance.OnClaimDeepLink(requestedCode, rewards.BindingToken);
                MGRoutineHost.StartCor(ShowRewards(rewards));
            },
            reason =>
            {
                ToastManager.instance.Show(Localize(reason));
                if (reason == GetGiftCodeRequest.NoServer)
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
        yield return Wait.Until(static () => HomeController.instanceExists && HomeController.Instance.IsReadyForPopup);
        UIRewardAll.instance.Show(rewards);
    }
}
