/*
 * Creates the notice from its template with a given text, runs one frame so that its component can
 * react, and checks that the picture and the retry button are active just for the messages that
 * call for them.
 */
namespace Vantorix.Tests;

public class EmptyPageNoticeTests : GameTest
{
    [Theory]
    [InlineData("msg_check_internet", true, true)]
    [InlineData("friends_none", true, false)]
    [InlineData("loading_one_moment", false, false)]
    [InlineData("", false, false)]
    public void Empty_page_offers_a_retry_only_after_a_connection_error(string key, bool hasPicture, bool canTryAgain)
    {
        GameObject notice = Templates.Create("UI/EmptyPageNotice");
        notice.Get<Text>()!.Value = key == "" ? "" : Localizer.Localize(key);
        World.RunFrame();
        EmptyPageNotice page = notice.Get<EmptyPageNotice>()!;
        Assert.Equal((hasPicture, canTryAgain), (page.PictureImage.GameObject.IsActive, page.RetryButton.IsActive));
    }
}
