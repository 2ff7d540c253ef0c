using System.Numerics;
using Halcyra.World;
using Runtime.Drawing;

namespace Brakka.World;

/// <summary>What a car stirs up: dust behind its wheels where the ground is loose, a cloud where it comes down, sparks where it scrapes along.</summary>
public sealed class CarDust : VehicleComponent
{
    /// <summary>Seconds without a touch after which it no longer scrapes: contacts come and go.</summary>
    const double ScrapeMemory = 0.06;

    public ParticleEffect? LandingTemplate, ScrapeTemplate;

    /// <summary>km/h: slower wheels raise no dust, faster ones no more.</summary>
    public Vector2 DustSpeedRange = new(15, 90);

    /// <summary>Metres per second: slower it slides in silence, and falls softly.</summary>
    public float MinScrapeSpeed = 4, MinLandingSpeed = 2.5f;

    ParticleEffect[] dust = [];
    ParticleEffect? landing, scrape;
    float fullRate;
    double lastScrape;

    Car Car => (Car)Vehicle;

    public override void AwakeComponent()
    {
        if (App.IsHeadless) return;
        var ground = BrakkaWorldSettings.Instance;
        if (ground.OrNull()?.RollingDust.OrNull() is { } rolling)
        {
            fullRate = rolling.Rate;
            dust = [.. Car.Wheels.Select(wheel => SceneObject.Instantiate(rolling, wheel.Transform))];
        }
        if ((ground.OrNull()?.LandingDust.OrNull() ?? LandingTemplate).OrNull() is { } cloud) landing = SceneObject.Instantiate(cloud, Transform);
        if (ScrapeTemplate.Exists()) scrape = SceneObject.Instantiate(ScrapeTemplate, Transform);
        Car.OnLanded += OnLanded;
        Car.OnActorCollisionStay += OnTouch;
    }

    protected override void PhysicsTick()
    {
        for (int i = 0; i < dust.Length; i++) RaiseDust(Car.Wheels[i], dust[i]);
        if (Clock.Time - lastScrape > ScrapeMemory && scrape.OrNull() is { IsEmitting: true } sparks) sparks.Stop();
    }

    void RaiseDust(Wheel wheel, ParticleEffect effect)
    {
        float amount = wheel.Collider.Contact.IsGrounded && !wheel.IsBroken ? Maths.InverseLerp(DustSpeedRange.X, DustSpeedRange.Y, Car.AbsSpeedKmh) : 0;
        if (amount > 0) effect.Transform.Position = wheel.Collider.Contact.Point;
        effect.Rate = fullRate * amount;
        if (amount > 0 == effect.IsEmitting) return;
        if (amount > 0) effect.Play();
        else effect.Stop();
    }

    void OnLanded(float speed)
    {
        if (speed < MinLandingSpeed || !landing.Exists()) return;
        var contact = Car.Wheels[0].Collider.Contact;
        landing.Transform.Position = contact.IsGrounded ? Transform.Position with { Y = contact.Point.Y } : Transform.Position;
        landing.Play();
    }

    void OnTouch(ActorCollision touch)
    {
        var slide = Maths.ProjectOnPlane(touch.RelativeVelocity, touch.Normal);
        if (!scrape.Exists() || touch.Collision.PointCount == 0 || slide.LengthSquared() < MinScrapeSpeed * MinScrapeSpeed) return;
        lastScrape = Clock.Time;
        scrape.Transform.SetPose(touch.Point, Maths.LookRotation(Vector3.Normalize(slide) + 0.4f * touch.Normal));
        if (!scrape.IsEmitting) scrape.Play();
    }
}
