using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class CharacterBenchTests
{
    [Fact]
    public void Each_trigger_has_a_button_and_only_who_has_a_mouth_speaks()
    {
        using var app = new AppFixture();
        Scenes.Load("CharacterTest");
        Assert.True(app.Stepped.PlayUntil(() => Scenes.Find<CharacterTest>() != null, 5));
        var bench = Scenes.Find<CharacterTest>()!;
        foreach (var (index, name, buttons) in new[] { (0, "fox", "Jump Grow"), (2, "teacher", "Jump Grow Test Lipsync"),
            (2, "teacher", "Jump Grow Test Lipsync") })
        {
            bench._characterDropDown.Selected = index;
            Assert.Equal(name, bench._characterDropDown.Text);
            bench._go.Click();
            app.Stepped.Frame();
            Assert.Equal(buttons, string.Join(' ', bench._optionList.Children.Select(option => option.Name)));
            var animator = Scenes.Find<Animator>()!;
            bench.ModuleTestOptions[0].Get<PressButton>()!.Click();
            app.Stepped.Play(0.1);
            Assert.Equal("Jump", animator.StateName);
            app.Stepped.Play(0.5);
            Assert.Equal("Rest", animator.StateName);
            if (buttons.EndsWith("Lipsync"))
            {
                bench.ModuleTestOptions[^1].Get<PressButton>()!.Click();
                var mouth = animator.Get<SpriteLipSync>()!.TargetSpriteRenderer!;
                Assert.True(app.Stepped.PlayUntil(() => mouth.Picture!.Name.EndsWith("-open"), 3));
            }
            bench._close.Click();
            app.Stepped.Frame();
            Assert.Equal((0, null), (bench._optionList.Children.Count, Scenes.Find<Animator>()));
        }
    }
}
