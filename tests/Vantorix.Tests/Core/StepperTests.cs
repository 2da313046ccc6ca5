/*
 * Checks that the arrows of a Stepper reach both ends of its range and disappear there. The
 * stepper is put together from bare parts, and its arrows are clicked for as long as they are
 * shown.
 */
using static Vantorix.Tests.TestScreen;

namespace Vantorix.Tests;

public class StepperTests : GameTest
{
    [Theory]
    [InlineData(0, 3000, 1000)]
    [InlineData(1, 180, 1)]
    [InlineData(5, 5, 1)]
    public void Arrows_of_a_stepper_lead_to_both_ends_of_its_range(int min, int max, int step)
    {
        Stepper stepper = new GameObject("Stepper").Add<Stepper>();
        stepper.ValueText = AddPart<Text>(stepper.Transform, default, default);
        stepper.LessButton = AddPart<Button>(stepper.Transform, default, default);
        stepper.MoreButton = AddPart<Button>(stepper.Transform, default, default);
        stepper.Show(min, min, max, step, static value => $"{value}");
        // The clicks happen in the order of the list: up from min, down again, and up once more.
        // With 0, 3000 and a step of 1000, three clicks lead to 3000.
        Assert.Equal(
            [max, min, max],
            [
                ClickUntilHidden(stepper.MoreButton),
                ClickUntilHidden(stepper.LessButton),
                ClickUntilHidden(stepper.MoreButton),
            ]
        );

        // Ends only because the stepper hides an arrow at its end of the range. For the range from
        // 5 to 5 it clicks nothing and returns 5.
        int ClickUntilHidden(Button arrow)
        {
            while (arrow.IsActiveAndEnabled)
                arrow.Click();
            return stepper.Value;
        }
    }
}
