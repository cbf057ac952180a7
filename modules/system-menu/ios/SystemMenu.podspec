Pod::Spec.new do |s|
  s.name           = 'SystemMenu'
  s.version        = '1.0.0'
  s.summary        = 'Opens a menu of the system at a tap'
  s.author         = ''
  s.homepage       = 'https://docs.expo.dev/modules/'
  s.license        = 'Proprietary'
  s.platforms      = { :ios => '16.4' }
  s.source         = { git: '' }
  s.static_framework = true
  s.swift_version  = '5.9'

  s.dependency 'ExpoModulesCore'

  s.source_files = '**/*.swift'
end
