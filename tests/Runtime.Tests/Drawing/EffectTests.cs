/*
 * Times the end of particle effects and trails: each test makes its objects, lets game time go by
 * with Pass, and then looks at IsPlaying, Bounds or Exists. Make gives an effect with a child
 * effect below it, and playing or stopping the parent is expected to carry the child along. The
 * tests that look at what is drawn open a blank window first and close it at the end.
 */
using Runtime.Drawing;

namespace Tests.Drawing;

public sealed class EffectTests : RuntimeTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_effect_plays_until_its_last_particle_is_gone_with_a_window_or_without(bool isDrawn)
    {
        if (isDrawn) GameWindow.OpenBlank();
        var (effect, child) = Make();
        Assert.False(effect.IsPlaying);

        effect.Play();
        Pass(1);
        effect.Stop();

        Assert.True(effect.IsPlaying && child.IsPlaying);
        // The youngest particles were born just before the stop and live 1 s. So they are still
        // there after 0.9 s and gone after 1.1 s.
        Pass(0.9);
        // Bounds get filled only where something is drawn. Without a window they stay empty
        // although the effect plays.
        Assert.Equal(isDrawn, !effect.Bounds.IsEmpty);
        Pass(0.2);
        Assert.False(effect.IsPlaying || child.IsPlaying);
        Assert.True(effect.Bounds.IsEmpty);
        GameWindow.Close();
    }

    [Fact]
    public void Stopping_can_clear_at_once_and_an_effect_of_a_pool_begins_anew()
    {
        GameWindow.OpenBlank();
        var (effect, _) = Make();
        effect.Play();
        Pass(0.5);
        effect.Stop(clear: true);
        Assert.True(!effect.IsPlaying && effect.Bounds.IsEmpty);

        effect.Play();
        Pass(0.5);
        // Switching off must drop the particles. As PlaysAtStart is false, switching on again must
        // not start it either.
        effect.Object.IsActive = false;
        effect.Object.IsActive = true;
        Assert.True(!effect.IsPlaying && effect.Bounds.IsEmpty);
        GameWindow.Close();
    }

    [Fact]
    public void A_trail_that_nobody_remembers_fades_and_removes_itself()
    {
        var trail = SceneObject.Create("Trail").Add<TrailRenderer>();
        (trail.Life, trail.RemovesItself) = (1, true);
        for (int i = 0; i < 10; i++)
        {
            trail.Transform.Position = new(i, 0, 0);
            Pass(0.1);
        }
        trail.Stop();
        trail.Transform.Position = new(50, 0, 0);
        Pass(0.5);
        // The last point before the stop lies at x = 9. If the jump to 50 still counted, the
        // bounds would reach that far; the width is allowed for as the trail's own thickness.
        Assert.Equal(9, trail.Bounds.Max.X, trail.Width + 0.01f);
        Pass(0.7);
        Assert.False(trail.Exists());
    }

    static (ParticleEffect, ParticleEffect) Make()
    {
        var effect = SceneObject.Create("Smoke").Add<ParticleEffect>();
        var child = SceneObject.Create("Sparks", effect.Transform).Add<ParticleEffect>();
        effect.Stop(clear: true);
        foreach (var each in new[] { effect, child }) (each.PlaysAtStart, each.Rate, each.Life) = (false, 50, new(1, 1));
        return (effect, child);
    }
}
